#include "games/jump/towers/towers.h"

#include "games/kit/game_test.h"
#include "games/kit/played_with.h"
#include "games/kit/test_play.h"

namespace jump::towers {

class TowersTest : public GameTest {
protected:
    static constexpr Vec2 anywhere{960, 300};
    Ref<TowersGameManager> game() { return findOne<TowersGameManager>(); }
    int score() { return std::stoi(shell()->score->text); }
    float x() { return game()->sliding->object().position().x; }

    // Waits for the sliding one to come near this place, and drops it.
    void dropAt(float place, float near = 0.15f) {
        waitUntil([&] { return game()->sliding && std::abs(x() - place) < near; });
        drop();
    }
    void drop() {
        withPad() ? tapPad(PadButton::south) : tapAt(anywhere);
        waitUntil([&] { return game()->sliding || !shell()->running(); });
    }
};

TEST_F(TowersTest, WhoeverPilesWellFinishesTowerAfterTowerAndAMissEndsIt) {
    open("Towers");
    std::set<float> speeds;
    std::set<int> sizes;
    int landed = 0;
    for (int tower = 0; tower < 25; tower++) {
        const int size = game()->towerSize;
        sizes.insert(size);
        for (int storey = 0; storey < size; storey++) {
            ASSERT_EQ(game()->TextGameLevel->text, std::to_string(storey + 1) + "/" + std::to_string(size));
            EXPECT_NEAR(game()->sliding->yPos, 5 + 1.25f * float(storey), 0.01) << storey;
            speeds.insert(game()->sliding->movingSpeed);
            dropAt(randomFloat(-0.4f, 0.4f));  // a trembling hand
            ASSERT_TRUE(shell()->running());
            ASSERT_EQ(score(), ++landed);
        }
        runSeconds(1.5);  // the finished one is gone
        EXPECT_EQ(findAllTagged("Respawn").size(), 1);
    }
    EXPECT_EQ(speeds, (std::set<float>{4, 5, 6, 7}));
    EXPECT_EQ(sizes, (std::set<int>{5, 6, 7, 8, 9, 10}));

    dropAt(-2.4f);
    dropAt(2.4f);
    EXPECT_FALSE(shell()->running());
    runSeconds(1.5);
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(landed + 1));
    EXPECT_EQ(LocalPrefs::GetInt("TowersHighScore"), landed + 1);
    EXPECT_EQ(shell()->overBest->text, "最佳分数：" + std::to_string(landed + 1));
}

TEST_F(TowersTest, TheNextOneComesDownToATowerThatLostItsTop) {
    open("Towers");
    game()->towerSize = 10;
    dropAt(0);
    for (int i = 0; i < 4; i++) dropAt(2.3f);  // they touch it and slip off
    ASSERT_TRUE(shell()->running());
    EXPECT_EQ(score(), 5);
    runSeconds(3);
    EXPECT_LT(game()->sliding->yPos, 5 + 1.25f * 2);
    EXPECT_EQ(findAllTagged("Respawn").size(), 2);  // no heap of them
    dropAt(0);
    EXPECT_EQ(score(), 6);
}

TEST_F(TowersTest, ATapOnAButtonDropsNothingAndADoubleOneOne) {
    open("Towers");
    tapButton("BtnSetting");
    tapButton("继续");
    EXPECT_TRUE(game()->sliding);
    tapAt(anywhere);
    tapAt(anywhere);
    waitUntil([&] { return score() == 1; });
    runSeconds(0.5);
    EXPECT_EQ(score(), 1);
}

TEST_F(TowersTest, BehindTheSettingsSteamersSlideAndFallOn) {
    open("Towers");
    for (float place : {-2.4f, 2.4f}) {
        shell()->settings->get<Page>()->close();
        runSeconds(0.6);
        waitUntil([&] { return std::abs(x() - place) < 0.15f; });
        tapAt(anywhere);
        shell()->openSettings();
        runSeconds(2.5);
        EXPECT_EQ(score(), 1);
    }
    EXPECT_TRUE(shell()->overPage->on());
}

TEST_F(TowersTest, HeadsetPlaysByGamepadAndBeginsAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("TowersVR", 3, true);
    dropAt(-2.4f);
    EXPECT_EQ(score(), 1);
    dropAt(2.4f);
    EXPECT_FALSE(shell()->running());
    EXPECT_EQ(score(), 1);
    waitUntil([&] { return shell()->running(); });
    EXPECT_EQ(score(), 0);
}

}  // namespace jump::towers
