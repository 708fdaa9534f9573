/*
 * Plays the game through the pointer and reads the result from the score text, the clock and the
 * positions of the two objects. A carry leaves the frame in the hand until letGo, so a test can
 * look at the score both before and after the drop. The objects are looked up anew on each call,
 * so the helpers also serve tests that open the scene more than once.
 */
#include "games/vision/drag_to_target/drag_to_target.h"

#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "games/kit/game_test.h"
#include "games/kit/on_screen.h"
#include "games/kit/test_play.h"
#include "games/kit/whole_view.h"

namespace vision::drag_to_target {
namespace {

class DragToTargetTest : public GameTest {
protected:
    DragToTargetTest() { resizeWindow(1920, 1080); }
    Ref<FaunevilleGameManager> game() { return findOne<FaunevilleGameManager>(); }
    Object& target() { return game()->faunevillePlayer->object(); }
    Object& piece() { return game()->faunevilleMove->object(); }
    std::string score() { return shell()->score->text; }

    void carryTo(Vec2 point) {
        carry(placeOnScreen(piece()), {point});
        runSeconds(0.07);
    }
};

TEST_F(DragToTargetTest, EachDropOnThePictureCountsUntilTimeIsUp) {
    open("Fauneville", 0);
    for (int points = 0; points < 40; points++) {
        const Vec3 way = glm::abs(target().position() - piece().position());
        // The distance is taken per axis, so it is enough that the two lie 4.1 apart in x or in y.
        EXPECT_GE(std::max(way.x, way.y), 4.1f);
        for (auto& cover : game()->covers) EXPECT_FALSE(areaOnScreen(piece()).overlaps(areaOnScreen(*cover)));
        carryTo(placeOnScreen(target()));
        // The points of the earlier drops are there already, but this round's must wait for the
        // drop.
        EXPECT_EQ(score(), toText(points));  // not while it is held
        letGo(0.1);
        EXPECT_NE(game()->faunevillePlayer->sprite->color, game()->faunevilleMove->sprite->color);
    }
    EXPECT_TRUE(eyesApart());
    // Forty rounds wait 0.17 seconds each, which makes 6.8. With 289 more the clock is still short
    // of its 300 seconds, and the 7 that follow pass the end while the frame is held.
    runSeconds(289);
    EXPECT_TRUE(game()->running());
    carryTo(placeOnScreen(target()));
    runSeconds(7);
    letGo(0.1);  // too late
    EXPECT_EQ(shell()->time->text, "0");
    EXPECT_EQ(score(), "40");
    EXPECT_EQ(GameStatic::GameTrainScore, "40");
    EXPECT_EQ(LocalPrefs::GetInt("FaunevilleBestScore"), 40);
}

TEST_F(DragToTargetTest, AWanderingPictureScoresOnceInTheRestingFrame) {
    for (int level : {1, 2}) {
        open("Fauneville", level);
        EXPECT_EQ(game()->faunevillePlayer->animator->on(), level == 2);
        const Vec2 middle = screenSize() * 0.5f;  // where the picture is going
        carryTo(middle);
        letGo(0.1);
        EXPECT_EQ(score(), "0");
        // The point is expected in the 30 seconds after this, so opening the settings must not
        // keep the picture from arriving.
        shell()->openSettings();
        runSeconds(30);
        // Exactly one point: a picture that meets the resting frame must not go on scoring without
        // a new drop.
        EXPECT_EQ(score(), "1");
        EXPECT_LT(glm::distance(placeOnScreen(piece()), middle), 1);
        EXPECT_GT(glm::length(target().position()), 1);  // it keeps away from the frame
    }
}

TEST_F(DragToTargetTest, AViewWithoutRoomDoesNotHang) {
    open("Fauneville", 0);
    // With so small a view no place is far enough off, so both calls below must give up their
    // search and return.
    mainCamera()->get<WholeView>()->size = 1.5f;
    runSeconds(0.05);
    game()->RangeSprite();
    game()->RangePosition2();
    EXPECT_NE(target().position(), piece().position());
}

TEST_F(DragToTargetTest, AllItsPicturesExist) {
    open("Fauneville", 0);
    Ref<FaunevilleGameManager> manager = findOne<FaunevilleGameManager>();
    // Pictures are loaded by name when their turn comes, so a wrong name would otherwise show up
    // only in the middle of a game.
    for (const auto& names : {manager->SkinList, manager->Bglist})
        for (const std::string& name : names) EXPECT_TRUE(pictureExists(name)) << name;
}

}  // namespace
}  // namespace vision::drag_to_target
