/*
 * Plays whole dives through the on-screen buttons and the keys. The fixture opens the scene and
 * taps the start button, so each test begins in the two seconds before the first obstacle. Its
 * helpers build on each other: hold presses a button until a condition is met, swimTo aims at a
 * place, and fetchATreasure joins them into one dive.
 */
#include "games/vision/diver_boat/diver_boat.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::diver_boat {
namespace {

class DiverBoatTest : public GameTest {
protected:
    DiverBoatTest() {
        open("DiverBoat");
        tapButton("开始");
    }
    DSDGameManager& game() { return *DSDGameManager::Instance; }
    DSDPlayer& diver() { return *findOne<DSDPlayer>(); }
    Vec3 place() { return diver().object().position(); }

    void hold(const Ref<PressEvents>& button, const std::function<bool()>& done) {
        input.feed(FingerDown{1, middleOnScreen(button->object())});
        // At most 300 frames, or 5 seconds; a condition that is not met by then ends the hold
        // without failing the test.
        for (int i = 0; i < 300 && !done(); i++) runFrame(1.0 / 60, false);
        letGo(0.05);
    }
    void swimTo(float x) {
        // At the default MoveSpeed of 10, a frame covers 0.17 units, so the 0.6 wide target cannot
        // be jumped over.
        hold(x < place().x ? diver().ButtonLeft : diver().ButtonRight,
             [&] { return std::abs(place().x - x) < 0.3f; });
    }
    void waitForAGap() {
        auto inTheWay = [&](auto& fish) {
            const float ahead = fish->object().position().x - place().x;
            // A fish counts as in the way from 3 units left of the diver to 6.5 units right of
            // him.
            return ahead > -3 && ahead < 6.5f;
        };
        while (shell()->running() && std::ranges::any_of(findAll<DSDObstacle>(), inTheWay)) runSeconds(0.05);
    }
    void fetchATreasure() {
        const int score = game().Score();
        ASSERT_EQ(game().RewardParent->childCount(), 1);
        // Read before the dive, since a picked-up treasure moves along with the diver.
        const float x = game().RewardParent->child(0).position().x;
        waitForAGap();
        // ButtonUp appears as soon as a treasure is picked up, which can happen on the way down if
        // it lies straight below.
        hold(diver().ButtonDown, [&] { return place().y <= -11.5f || game().ButtonUp->on(); });
        swimTo(x);
        swimTo(0);
        waitForAGap();
        hold(diver().ButtonUp, [&] { return game().Score() > score; });
        // Time may run out before the delivery, and then there is no gain to compare.
        if (shell()->running()) EXPECT_EQ(game().Score() - score, x == 0 ? 5 : 10);
    }
};

TEST_F(DiverBoatTest, TreasuresAreFetchedUntilTimeIsUpAndTheBossComesOnce) {
    runSeconds(1.8);
    // The clock still stands at its full 120 seconds, because the first obstacle comes only after
    // 2.
    EXPECT_EQ(game().RemainingTime(), 120);
    runSeconds(1.5);
    EXPECT_TRUE(eyesApart());
    int bosses = 0;
    while (shell()->running()) {
        const int before = game().Score();
        fetchATreasure();
        if (!findObject("ObstacleBoss(Clone)")) continue;
        EXPECT_TRUE(before < 60 && game().Score() >= 60);
        bosses++;
        // Long enough for the boss to be gone at the default DestroyTime of 6, so the next pass
        // does not count it again.
        runSeconds(10);
    }
    runSeconds(1);
    EXPECT_EQ(bosses, 1);
    EXPECT_EQ(game().TimeProgress->value, 0);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(LocalPrefs::GetInt("DiverBoatHistory"), game().Score());
}

TEST_F(DiverBoatTest, KeysSteerRoundTheEdgeAndAFishEndsIt) {
    runSeconds(2.1);
    input.feed(KeyPressed{Key::up});
    runSeconds(1);
    EXPECT_FLOAT_EQ(place().y, 0.4f);
    EXPECT_EQ(game().Score(), 0);  // at the boat with empty hands
    input.feed(KeyReleased{Key::up});
    runSeconds(1);
    hold(diver().ButtonRight, [&] { return place().x < 0; });
    // Swimming out on the right has put him exactly on the left edge.
    EXPECT_FLOAT_EQ(place().x, 1 - viewCorner().x);

    const float way = findOne<DSDObstacle>()->object().position().y;
    // At the height of a fish's path he only has to wait for one to hit him.
    hold(diver().ButtonDown, [&] { return place().y < way; });
    runSeconds(4);
    EXPECT_TRUE(shell()->overPage->shown());
}

TEST_F(DiverBoatTest, APauseHoldsTheClockButNotTheFishesLives) {
    runSeconds(3);
    shell()->openSettings();
    const float left = game().RemainingTime();
    // Fish live 6 seconds by default, so those from before the pause vanish during it, while the
    // cancelled timer brings no new ones. After it, the next is due at 1.5 seconds, between the
    // two checks below.
    runSeconds(6);
    EXPECT_EQ(game().RemainingTime(), left);
    shell()->settings->setOn(false);
    runSeconds(1.4);
    EXPECT_FALSE(findOne<DSDObstacle>());
    runSeconds(0.2);
    EXPECT_TRUE(findOne<DSDObstacle>());
}

}  // namespace
}  // namespace vision::diver_boat
