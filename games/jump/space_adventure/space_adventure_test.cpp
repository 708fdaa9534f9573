#include "games/jump/space_adventure/space_adventure.h"

#include "engine/base/random.h"
#include "games/jump/space_adventure/row.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::space_adventure {

TEST(SpaceAdventureRowTest, EachRowLeavesAWayNearbyAndTemptsNobodyIntoABiscuit) {
    for (int level = 0; level < 3; level++)
        for (int i = 0; i < 500; i++) {
            const bool calm = i % 2 == 0;
            const Row row = drawRow({.minObstacles = level + 1,
                                     .maxObstacles = level + 2,
                                     .coinRate = 1,
                                     .fruitRate = 1,
                                     .calm = calm});
            ASSERT_EQ(row.obstacles.size(), level + 1);
            EXPECT_LE(farthestWayOut(row.obstacles, 3), 2);
            for (float x : row.obstacles) {
                EXPECT_LE(std::abs(x), 3);
                if (calm) EXPECT_GT(std::abs(x), 1);
                for (auto& treat : {row.coin, row.fruit})
                    if (treat) EXPECT_GT(std::abs(x - std::round(*treat)), 0.8f);
            }
        }
    EXPECT_EQ(wayOut(0, {0.2f, -1.1f}, 3), -2);
    EXPECT_EQ(wayOut(3, {2.9f}, 3), -1);
    EXPECT_EQ(farthestWayOut({}, 3), 0);
    EXPECT_EQ(farthestWayOut({-3, -2, -1}, 3), 3);
}

class SpaceAdventureTest : public GameTest {
protected:
    Ref<SpaceAdventureUICanvas> game() { return findOne<SpaceAdventureUICanvas>(); }
    Ref<SpaceAdventureRocketController> rocket() { return findOne<SpaceAdventureRocketController>(); }
    int score() { return std::stoi(shell()->score->text); }
    int coins() { return LocalPrefs::GetInt("SpaceAdventureCoin", 10); }

    void tapSide(int side) { tapAt({side < 0 ? 300 : 1600, 500}); }

    // What the rocket would meet in this lane while things are so far above it.
    bool meets(int lane, bool biscuit, float from, float to) {
        for (auto& piece : findAll<SpaceAdventurePiece>()) {
            const Vec3 away = piece->object().position() - rocket()->object().position();
            const bool good = piece->get<SpaceAdventureFruit>() || piece->get<SpaceAdventureCoin>();
            const float aside = std::abs(piece->object().position().x - float(lane));
            if (good != biscuit && aside < (good ? 0.6f : 0.85f) && away.y > from && away.y < to) return true;
        }
        return false;
    }
    // A hop towards the best lane that can be reached before the biscuits are there.
    void playFor(float seconds) {
        const double until = sceneTime() + seconds;
        while (shell()->running() && sceneTime() < until) {
            const int here = rocket()->lane;
            int side = 0;
            float most = meets(here, true, -1.2f, 3.6f) ? -100 : 0;
            for (int way : {-1, 1})
                for (int hops = 1; std::abs(here + way * hops) <= 3; hops++) {
                    const int lane = here + way * hops;
                    if (meets(lane, true, -1.2f, 1.4f + 0.6f * float(hops))) break;
                    const float worth = (meets(lane, true, -1.2f, 3.6f) ? -100.0f : 0.0f) +
                                        (meets(lane, false, 0, 3) ? 5.0f : 0.0f) - float(hops);
                    if (worth > most) most = worth, side = way;
                }
            if (side != 0) tapSide(side);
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
        EXPECT_GT(score(), 30);
        EXPECT_GT(coins(), before);
        EXPECT_EQ(game()->TextGameCoin->text, std::to_string(coins()));
    }
}

TEST_F(SpaceAdventureTest, WhoeverDoesNothingHasTenSecondsAndNoStar) {
    for (int i = 0; i < 10; i++) {
        open("SpaceAdventure", i % 3);
        runSeconds(10);
        EXPECT_TRUE(shell()->running());
    }
    waitUntil([&] { return !shell()->running(); });
    runSeconds(2);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_FALSE(shell()->wonSign->on());
    EXPECT_EQ(GameStatic::GameTrainScore, shell()->score->text);
    EXPECT_EQ(LocalPrefs::GetInt("SpaceAdventureHistory"), score());
}

TEST_F(SpaceAdventureTest, WhoeverHopsAboutAtFirstIsNotBeatenAtOnce) {
    for (int i = 0; i < 10; i++) {
        open("SpaceAdventure", 2);
        for (int hops = 0; hops < 15; hops++) tapSide(randomChance(0.5f) ? 1 : -1), runSeconds(0.35);
        EXPECT_TRUE(shell()->running());
    }
}

TEST_F(SpaceAdventureTest, AChildWhoBeginsWronglyIsLedToAFruitAndAroundABiscuit) {
    for (int i = 0; i < 12; i++) {
        open("SpaceAdventure", i % 2);
        const Object& hand = game()->hand->object();
        waitUntil([&] { return hand.on(); });
        const int wrong = placeOnScreen(hand).x < 960 ? 1 : -1;
        for (int taps = 0; taps < 2; taps++) tapSide(wrong);
        bool led = false;  // around a biscuit
        while (shell()->running() && !(led && !hand.on())) {
            runSeconds(0.4);
            led = led || (hand.on() && score() >= 10);
            if (hand.on()) tapAt(placeOnScreen(hand));
        }
        EXPECT_TRUE(shell()->running()) << "level " << i % 2;
        EXPECT_GE(score(), 10);
    }
}

TEST_F(SpaceAdventureTest, TheRocketStaysBetweenTheOutermostLanes) {
    open("SpaceAdventure", 0);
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
    game()->LeftOrRight(true);
    EXPECT_EQ(game()->TextMainCoin->text, "400");
    EXPECT_FALSE(button->usable);
    for (int i = 0; i < 3; i++) game()->LeftOrRight(false);
    EXPECT_EQ(game()->TextMainCoin->text, "50");
    tapOn(button->object());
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
    EXPECT_EQ(LocalPrefs::GetInt("SpaceAdventureDiffent"), 2);
    tapPad(PadButton::right);
    EXPECT_EQ(rocket()->lane, 1);
    waitUntil([&] { return !shell()->running(); });
    waitUntil([&] { return shell()->running(); });
    EXPECT_EQ(score(), 0);
}

}  // namespace jump::space_adventure
