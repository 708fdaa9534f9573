/*
 * Checks the rules for rows by themselves and then whole games in the opened scene. The fixture
 * contains a simple player: timeIn() foresees when a lane brings a biscuit or something good,
 * worth() weighs a lane by that, and playFor() taps towards the best one. Other tests leave the
 * rocket alone, push it against the edge, or buy a bottle and look at what is stored.
 */
#include "games/jump/space_adventure/space_adventure.h"

#include "engine/base/random.h"
#include "games/jump/space_adventure/row.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::space_adventure {

TEST(SpaceAdventureRowTest, EachRowLeavesAWayNearby) {
    for (int level = 0; level < 3; level++)
        for (int i = 0; i < 500; i++) {
            // The upper bound is left out, so the count is exactly level + 1. A fruitRate of 1
            // makes sure there is a fruit to read below.
            const Row row = drawRow({.minObstacles = level + 1, .maxObstacles = level + 2, .fruitRate = 1});
            ASSERT_EQ(row.obstacles.size(), level + 1);
            EXPECT_LE(farthestWayOut(row.obstacles, 3), 1);
            for (float x : row.obstacles) {
                EXPECT_LE(std::abs(x), 3);
                EXPECT_GT(std::abs(x - *row.fruit), 0.85f);
            }
        }
    EXPECT_EQ(farthestWayOut({}, 3), 0);
    // Lanes -3 to -1 are blocked and 0 is the nearest free one, three hops from -3.
    EXPECT_EQ(farthestWayOut({-3, -2, -1}, 3), 3);
}

class SpaceAdventureTest : public GameTest {
protected:
    Ref<SpaceAdventureUICanvas> game() { return findOne<SpaceAdventureUICanvas>(); }
    Ref<SpaceAdventureRocketController> rocket() { return findOne<SpaceAdventureRocketController>(); }
    int score() { return std::stoi(shell()->score->text); }
    int coins() { return LocalPrefs::GetInt("SpaceAdventureCoin", 10); }

    void tapSide(int side) { tapAt({side < 0 ? 300 : 1600, 500}); }

    // Seconds from this moment on until something meets a rocket in this lane, at most one.
    float timeIn(int lane, float from, bool biscuit) {
        // Matches rows at speed 8, which cover 14 in 2 seconds.
        constexpr float rowSpeed = 7, height = 1.1f;
        float time = 1;
        for (auto& piece : findAll<SpaceAdventurePiece>()) {
            const Vec3 place = piece->object().position();
            // A fruit is also a SpaceAdventureObstacle, so what is good is told by the two types
            // that are caught.
            const bool good = piece->get<SpaceAdventureFruit>() || piece->get<SpaceAdventureCoin>();
            // Height above the rocket once `from` seconds have gone by. A biscuit 4.6 above it now
            // is (4.6 - 1.1) / 7 = 0.5 seconds away; from 0.15 seconds on, 0.35.
            const float away = place.y - rocket()->object().position().y - from * rowSpeed;
            if (good != biscuit && away > -height && std::abs(place.x - float(lane)) < (good ? 0.6f : 0.85f))
                time = std::min(time, std::max(away - height, 0.0f) / rowSpeed);
        }
        return time;
    }
    // How good it is to go to this lane, hop by hop.
    float worth(int to) {
        constexpr float hop = 0.15f;  // seconds
        const int here = rocket()->lane, way = to < here ? -1 : 1;
        float time = 0;
        // Goes through the lanes between here and the goal, which must each stay clear for one
        // hop. If one does not, the time until then is all the way is worth.
        for (int lane = here + way; to != here && lane != to; lane += way, time += hop)
            if (timeIn(lane, time, true) < hop) return time;
        // Something good counts for at most 0.2, so it decides between clear lanes but hardly
        // outweighs a near biscuit. A clear lane is worth 1 - 0.2 = 0.8, and with a coin half a
        // second away 1 - 0.1 = 0.9.
        return std::min(time + timeIn(to, time, true), 1.0f) - 0.2f * timeIn(to, time, false) - 0.1f * time;
    }
    void playFor(float seconds) {
        const double until = sceneTime() + seconds;
        while (shell()->running() && sceneTime() < until) {
            int best = rocket()->lane;
            for (int lane = -3; lane <= 3; lane++)
                if (worth(lane) > worth(best)) best = lane;
            // One hop at a time, as the lanes are weighed anew after a tenth of a second.
            if (best != rocket()->lane) tapSide(best - rocket()->lane);
            runSeconds(0.1);
        }
    }
};

TEST_F(SpaceAdventureTest, GoodPlayLastsAndEachCoinIsKeptAtOnce) {
    for (int level : {0, 1, 2, 2}) {
        const int before = coins();
        open("SpaceAdventure", level);
        playFor(60);
        EXPECT_TRUE(shell()->running()) << "level " << level;
        // Even level 0 sends a row about every 1.4 seconds, some 40 points in a minute without any
        // fruit.
        EXPECT_GT(score(), 30);
        EXPECT_GT(coins(), before);
        EXPECT_EQ(game()->TextGameCoin->text, std::to_string(coins()));
    }
}

TEST_F(SpaceAdventureTest, TheFirstBiscuitEndsTheGame) {
    open("SpaceAdventure", 2);
    waitUntil([&] { return !shell()->running(); });
    runSeconds(2);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(GameStatic::GameTrainScore, shell()->score->text);
    EXPECT_EQ(LocalPrefs::GetInt("SpaceAdventureHistory"), score());
}

TEST_F(SpaceAdventureTest, TheRocketStaysBetweenTheOutermostLanes) {
    open("SpaceAdventure", 0);
    // Starting from the middle, the fourth and fifth taps must do nothing.
    for (int i = 0; i < 5; i++) tapSide(-1);
    runSeconds(0.2);
    EXPECT_EQ(rocket()->object().position().x, -3);
    tapKey(Key::right, 0.2);
    EXPECT_EQ(rocket()->object().position().x, -2);
}

TEST_F(SpaceAdventureTest, ABoughtBottleIsPaidOnceAndFliesInTheNextGamesToo) {
    LocalPrefs::SetInt("SpaceAdventureCoin", 60);
    open("SpaceAdventure", 3, true);
    const auto& button = game()->ButtonMainCoin;
    EXPECT_FALSE(button->object().on());
    // Left of the first skin comes the last, at 400; three steps to the right then lead over 0 and
    // 1 to skin 2.
    game()->LeftOrRight(true);
    EXPECT_EQ(game()->TextMainCoin->text, "400");
    EXPECT_FALSE(button->usable);
    for (int i = 0; i < 3; i++) game()->LeftOrRight(false);
    EXPECT_EQ(game()->TextMainCoin->text, "50");
    tapOn(button->object());
    // Taps once more where the button was. A second purchase would show in the coins, which must
    // be 60 - 50 = 10.
    tapAt(middleOnScreen(button->object()));
    EXPECT_EQ(coins(), 10);
    EXPECT_EQ(LocalPrefs::GetInt("SpaceAdventureSkinUnLock2"), 1);
    game()->LeftOrRight(true);  // one that is only looked at
    tapButton("开始");
    tapButton("普通");
    EXPECT_EQ(game()->PlayerSkin->picture, game()->SkinList[2].RenWu);

    openAgain("SpaceAdventure", 3);
    EXPECT_EQ(shell()->level(), 1);
    EXPECT_EQ(game()->PlayerSkin->picture, game()->SkinList[2].RenWu);
}

TEST_F(SpaceAdventureTest, TheHeadsetIsSteeredByGamepadAndBeginsAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("SpaceAdventureVR", 2, true);
    EXPECT_EQ(shell()->level(), 0) << "as last chosen by hand";
    tapPad(PadButton::right);
    EXPECT_EQ(rocket()->lane, 1);
    waitUntil([&] { return !shell()->running(); });
    // No input comes in between: the next game has to begin by itself, with its score back at 0.
    waitUntil([&] { return shell()->running(); });
    EXPECT_EQ(score(), 0);
}

}  // namespace jump::space_adventure
