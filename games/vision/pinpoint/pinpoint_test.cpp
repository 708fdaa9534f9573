#include "games/vision/pinpoint/pinpoint.h"

#include "engine/device/input.h"
#include "engine/device/window.h"
#include "games/kit/game_test.h"
#include "games/kit/on_screen.h"
#include "games/kit/test_play.h"

namespace vision::pinpoint {
namespace {

class PinpointTest : public GameTest {
protected:
    PinpointTest() { resizeWindow(1920, 1080); }
    Ref<PinpointManager> game() { return findOne<PinpointManager>(); }

    static float x(const Object& pair, int copy) { return pair.child(copy).localPosition().x; }
    static float gap(const Ref<Object>& pair) { return std::abs(x(*pair, 0) - x(*pair, 1)); }
    std::vector<Ref<Object>> closestFirst() {
        std::vector<Ref<Object>> pairs = game()->Zhuans;
        std::ranges::sort(pairs, {}, gap);
        return pairs;
    }
    // The new round stands when this returns, and nothing has glided yet.
    void tap(const Object& pair) { tapInNoTime(placeOnScreen(pair)); }
};

TEST_F(PinpointTest, TheClosestPairPaysAndLastingOutWins) {
    open("Pinpoint", 0);
    std::set<std::string> targets;
    for (int round = 0; round < 40; round++) {
        const auto pairs = closestFirst();
        std::set<std::string> pictures;
        for (int i = 0; i < 6; i++) {
            EXPECT_NEAR(gap(pairs[i]), 10 * i + 5, 5);
            pictures.insert(pairs[i]->getBelow<Image>()->picture.name());
        }
        EXPECT_EQ(pictures.size(), 6);
        targets.insert(pairs[0]->path());
        tap(*pairs[0]);
    }
    EXPECT_EQ(targets.size(), 6);

    shell()->openSettings();
    runSeconds(20);
    shell()->settings->setOn(false);
    EXPECT_EQ(shell()->time->text, "300");
    const Picture bead = game()->QuantityImagae[0]->picture;
    runSeconds(10.1);
    EXPECT_NE(game()->QuantityImagae[0]->picture, bead);
    runSeconds(289);
    EXPECT_TRUE(game()->running());
    runSeconds(7);
    EXPECT_TRUE(shell()->wonSign->shown());
    EXPECT_EQ(GameStatic::GameTrainScore, "50");
    EXPECT_EQ(shell()->overBest->text, "历史最佳:50");
    EXPECT_EQ(LocalPrefs::GetInt("PinpointHistory"), 50);
}

TEST_F(PinpointTest, WrongTapsKeepTheRoundUntilThePointsAreGone) {
    for (auto [level, taps, score] : {std::tuple{0, 10, "0"}, {1, 5, "0"}, {2, 4, "-2"}}) {
        open("Pinpoint", level);
        EXPECT_EQ(findOne<PinpointMoving>()->Animator->on(), level > 0);
        const Ref<Object> widest = closestFirst().back();
        const Picture picture = widest->getBelow<Image>()->picture;
        for (int i = 0; i < taps; i++) {
            ASSERT_TRUE(game()->running());
            EXPECT_EQ(widest->getBelow<Image>()->picture, picture);
            tap(*widest);
        }
        EXPECT_TRUE(shell()->lostSign->shown());
        EXPECT_EQ(GameStatic::GameTrainScore, score);
    }
}

TEST_F(PinpointTest, AtTheHardestLevelTheCopiesGlideThroughEachOtherInMirror) {
    open("Pinpoint", 2);
    for (int round = 0; round < 5; round++) {
        const auto pairs = closestFirst();
        for (auto& pair : pairs) {
            float least = 0, most = 0;
            for (int step = 0; step < 320; step++) {
                runSeconds(0.02, 0.02);
                ASSERT_NEAR(x(*pair, 0), -x(*pair, 1), 0.001f);
                least = std::min(least, x(*pair, 0)), most = std::max(most, x(*pair, 0));
            }
            EXPECT_NEAR(least, -most, 0.41f);
            EXPECT_NEAR(most, 5 * float(&pair - pairs.data()) + 2.5f, 2.91f);
        }
        tap(*pairs[0]);
    }
    EXPECT_EQ(shell()->score->text, "25");
}

TEST_F(PinpointTest, EverySetFillsItsPlaces) {
    open("Pinpoint", 0);
    for (auto [skins, places] : {std::pair{game()->SceletSkins, game()->Zhuans.size()},
                                 {game()->QuanSkins, game()->QuantityImagae.size()}})
        for (const Skin& skin : *skins) {
            EXPECT_GE(std::set(skin.Sprites.begin(), skin.Sprites.end()).size(), places);
            for (const std::string& name : skin.Sprites) EXPECT_TRUE(pictureExists(name)) << name;
        }
}

}  // namespace
}  // namespace vision::pinpoint
