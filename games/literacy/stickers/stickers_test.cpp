#include "games/literacy/stickers/stickers.h"

#include <set>

#include "engine/device/window.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/literacy/stickers/places.h"

namespace literacy::stickers {
namespace {

class StickersTest : public GameTest {
protected:
    Ref<StickersManager> game() { return findOne<StickersManager>(); }
    void start(const char* mode) {
        open("Stickers");
        tapButton(mode);
    }
    // So many units beside this sticker's target; the view is three high.
    void drag(StickersMove& sticker, StickersMove& owner, float beside = 0) {
        dragOver(sticker.object(),
                 {placeOnScreen(owner.OtherSprite->object()) + Vec2(beside * screenSize().y / 3, 0)});
    }
};

TEST_F(StickersTest, OnlyAnExactDropOnItsOwnTargetCountsAndTheLastOneStartsAnew) {
    for (const char* mode : {"贴图画", "贴字母"}) {
        start(mode);
        EXPECT_TRUE(eyesApart());
        const auto stickers = game()->TspriteList;
        for (size_t i = 0; i < stickers.size(); i++) {
            StickersMove& sticker = *stickers[i];
            const Vec2 slot = placeOnScreen(sticker.object());
            drag(sticker, sticker, 0.055f);
            drag(sticker, *stickers[(i + 1) % stickers.size()]);
            EXPECT_FALSE(sticker.placed());
            drag(sticker, sticker, 0.045f);
            EXPECT_TRUE(sticker.placed());
            EXPECT_LT(glm::distance(placeOnScreen(sticker.object()), slot), 1);
        }
        GameStatic::IsGameVRPause = true;
        runSeconds(1);
        EXPECT_FALSE(shell()->startPage->shown());
        runSeconds(4);
        EXPECT_TRUE(shell()->startPage->shown());
        GameStatic::IsGameVRPause = false;
    }
}

TEST_F(StickersTest, WordsLieApartInSightAndAWantedLetterStandsNowhereElse) {
    for (int deal = 0; deal < 40; deal++) {
        start("贴字母");
        std::string wanted, shown;
        std::vector<Bounds2D> areas;
        for (const auto& sticker : game()->TspriteList) {
            const WorldText &own = *sticker->get<StickerFace>()->letter,
                            &other = *sticker->OtherSprite->letter;
            EXPECT_EQ(own.text, other.text);
            EXPECT_EQ((std::set{eyeOf(own.color), eyeOf(other.color)}), (std::set{Eye::red, Eye::blue}));

            const Object &marked = sticker->OtherSprite->object(), &word = *marked.parent();
            EXPECT_TRUE(marked.place() > 0 && marked.place() < word.childCount() - 1);
            const Vec2 middle = placeOnScreen(word);
            const Bounds2D area{{areaOnScreen(word).min.x, middle.y - 85},
                                {areaOnScreen(word).max.x, middle.y + 85}};
            EXPECT_TRUE(area.min.x > 0 && area.max.x < screenSize().x) << word.name;
            for (const Bounds2D& before : areas) EXPECT_FALSE(area.overlaps(before)) << word.name;
            areas.push_back(area);
            wanted += own.text;
            shown += word.name;
        }
        for (char letter : wanted) EXPECT_EQ(std::ranges::count(shown, letter), 1) << letter;
    }
}

TEST_F(StickersTest, WithoutRoomTheFreestPlaceIsTaken) {
    const auto places = scatter({Vec2(5), Vec2(5)}, {{0, 0}, {1, 0}}, 5);
    EXPECT_GT(glm::distance(places[0], places[1]), 0.45f);
}

}  // namespace
}  // namespace literacy::stickers
