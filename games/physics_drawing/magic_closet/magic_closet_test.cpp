#include "games/physics_drawing/magic_closet/magic_closet.h"

#include "engine/device/window.h"
#include "engine/draw/sprite.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace physics_drawing::magic_closet {
namespace {

class MagicClosetTest : public GameTest {
protected:
    MagicClosetTest() { open("MagicCloset", 3, true); }

    Ref<MagicClosetManager> game() { return findOne<MagicClosetManager>(); }
    Object& entry(int number) { return game()->Connect->child(number); }
    std::vector<Ref<Object>> pieces() { return findObject("Doll/Worn")->children(); }
    Vec2 middleOf(const Object& piece) {
        return pointOnScreen(piece.toWorld(piece.get<Sprite>()->localBounds().center()));
    }
    Ref<Object> takeOut(const std::string& kind, int number) {
        tapButton(kind);
        tapOn(entry(number));
        runSeconds(1);
        return pieces().back();
    }
    void dragBy(Object& piece, Vec2 way) {
        const Vec2 from = middleOf(piece);
        carry(from, {from + way / 2.0f, from + way});
        letGo(1);
    }
};

TEST_F(MagicClosetTest, ThePaletteShowsOneKindAtATime) {
    MagicClosetManager& closet = *game();
    closet.Skins[1].Sprites.resize(2);
    closet.CreatItem(1);
    EXPECT_TRUE(entry(1).on());
    EXPECT_FALSE(entry(2).on());
    closet.CreatItem(0);
    for (int i = 0; i < closet.Connect->childCount(); i++) {
        EXPECT_TRUE(entry(i).on());
        const Image& image = *entry(i).get<MagicCloseItem>()->Renderer;
        const Vec2 size = image.object().rectangle()->size(), native = image.nativeSize();
        EXPECT_FLOAT_EQ(std::max(size.x, size.y), 80);
        EXPECT_NEAR(size.x * native.y, size.y * native.x, 1);
    }
}

TEST_F(MagicClosetTest, TheFrontPieceIsTakenAndStaysWhereItIsPut) {
    const Ref<Object> medal = takeOut("Extras", 8), shirt = takeOut("Tops", 1);
    const Vec3 before = shirt->position();
    dragBy(*medal, {60, 240});
    EXPECT_NEAR(medal->position().y - before.y, 240 / 108.0f, 0.05f);
    EXPECT_EQ(shirt->position(), before);

    tapButton("UndoButton");
    EXPECT_EQ(pieces(), std::vector{medal});
    takeOut("Hats", 0);
    tapButton("ClearButton");
    tapButton("UndoButton");
    EXPECT_TRUE(pieces().empty());
}

TEST_F(MagicClosetTest, HairFromTheWardrobeTakesThePlaceOfTheDollsOwn) {
    const Ref<Object> wig = takeOut("Hair", 1);
    const Object& own = game()->ownHair->object();
    EXPECT_TRUE(own.on());
    dragBy(*wig, pointOnScreen(wig->parent()->position()) - pointOnScreen(wig->position()) + Vec2(25, 0));
    EXPECT_FALSE(own.on()) << "near is good enough";
    EXPECT_GT(wig->localPosition().x, 0.2f) << "it stays where it is put";
    tapButton("UndoButton");
    runSeconds(0.1);
    EXPECT_TRUE(own.on());
}

TEST_F(MagicClosetTest, WhileTheCameraMovesThePiecesKeepStill) {
    const Ref<Object> shirt = takeOut("Tops", 0);
    tapButton("CameraToggle");
    holdAt(middleOnScreen(*findObject("Nearer")), 0.3);
    runSeconds(1);
    const Vec3 before = shirt->position(), view = mainCamera()->object().position();
    dragBy(*shirt, {-150, 0});
    EXPECT_EQ(shirt->position(), before);
    EXPECT_GT(mainCamera()->object().position().x, view.x + 0.3f);
    tapButton("Whole");
    runSeconds(3);
    EXPECT_NEAR(mainCamera()->size, 5, 0.01f);
    tapButton("CameraToggle");
    dragBy(*shirt, {0, 150});
    EXPECT_GT(shirt->position().y, before.y + 1);
}

TEST_F(MagicClosetTest, ThePanelsSlideOutOfSight) {
    tapButton("ShowToggle");
    runSeconds(1);
    const Vec2 screen = screenSize();
    for (const char* name : {"Left", "Right", "Bottom"}) {
        const Bounds2D area = areaOnScreen(*findObject(name));
        EXPECT_TRUE(area.max.x < 0 || area.min.x > screen.x || area.max.y < 0) << name;
    }
    EXPECT_FLOAT_EQ(game()->Player->position().y, -0.25f);
    tapButton("ShowToggle");
    runSeconds(1);
    tapOn(entry(0));
    EXPECT_EQ(pieces().size(), 1u);
    EXPECT_FLOAT_EQ(game()->Player->position().y, 0.55f);
}

}  // namespace
}  // namespace physics_drawing::magic_closet
