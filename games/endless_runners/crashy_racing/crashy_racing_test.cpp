/*
 * Drives the real scene, with simulated drivers and with set situations. The drivers look at
 * intervals and steer to the freer lane, which measures how hard the races are. The other tests
 * cover the lanes, the traffic, wrecks, the shop, the daily coins and swipes. Some switch off the
 * player's collider, so that a crash cannot end the race before they are done.
 */
#include "games/endless_runners/crashy_racing/crashy_racing.h"
#include "engine/device/input.h"
#include "engine/physics/body3d.h"
#include "games/endless_runners/crashy_racing/racing_traffic.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"

namespace endless_runners::crashy_racing {

class CrashyRacingTest : public GameTest {
protected:
    Ref<RAC_GameManager> game() { return findOne<RAC_GameManager>(); }
    Ref<RAC_PlayerController> player() { return findOne<RAC_PlayerController>(); }

    // Seconds until a car is met in that lane; 0 when one is beside.
    float freeFor(float lane) {
        constexpr float carWidth = 2.5f, carLength = 6;
        const Vec3 here = player()->object().position();
        // Stands for a free lane, as it is far beyond any foresight used here.
        float time = 100;
        for (const auto& car : findAll<RAC_CarController>()) {
            const Vec3 place = car->object().position();
            // Lanes are 4 apart, so 2.5 keeps to the cars of this one; those more than 7 behind no
            // longer count.
            if (std::abs(place.x - lane) > carWidth || place.z < here.z - carLength - 1) continue;
            // An oncoming car has a negative speed, which makes the two close in faster.
            const float speed = car->stopMoving ? 0 : car->isReverseCar ? -car->speed : car->speed;
            const float left = std::max(place.z - here.z - carLength, 0.0f);
            // A car that is as fast or faster is not caught up with, and the division below would
            // make no sense for it. At 40 against 20, a car 46 ahead leaves (46 - 6) / 20 = 2
            // seconds.
            if (player()->currentSpeed > speed)
                time = std::min(time, left / (player()->currentSpeed - speed));
        }
        return time;
    }
    void dodge(float foresight) {
        const Vec3 me = player()->object().position();
        const float here = freeFor(me.x);
        if (here > foresight) return;
        // The outermost lanes are at -8 and 8; beyond them a side counts as 0 and is never chosen.
        const float left = me.x > -7 ? freeFor(me.x - 4) : 0, right = me.x < 7 ? freeFor(me.x + 4) : 0;
        // A change has to bring more time than staying, or the driver would swerve for nothing.
        if (std::max(left, right) <= here) return;
        if (left > right) player()->TurnLeftButton();
        else player()->TurnRightButton();
    }
    // The share of the races in which someone who looks so often, and so far ahead, is still driving then.
    float stillDriving(float seconds, float glance, float foresight) {
        return prove({.open = [&] { open("CrashyRacing"); },
                      .play =
                          [&](PlayingHand& hand) {
                              while (hand.looks(glance)) dodge(foresight);
                          },
                      .stars = [&]() -> std::optional<int> {
                          // A crash ends the race with 0 stars, reaching the time gives 1, and
                          // until then the empty result lets it go on.
                          if (!game()->playing()) return 0;
                          return sceneTime() < seconds ? std::nullopt : std::optional(1);
                      },
                      .atMost = 2 * seconds,
                      .hands = std::vector<HandKind>(25)})
            .won();
    }
};

TEST_F(CrashyRacingTest, IsFairToBeginnersAndLongForGoodDrivers) {
    // The beginner looks every 0.8 seconds and one second ahead, the good driver below every 0.2
    // and 2.5 ahead. Of 25 races, more than half means at least 13.
    EXPECT_GT(stillDriving(20, 0.8f, 1), 0.5f);
    EXPECT_GT(stillDriving(60, 0.2f, 2.5f), 0.5f);
}

TEST_F(CrashyRacingTest, EndsWithItsScoreAlone) {
    open("CrashyRacing");
    // Nobody steers, so sooner or later the car hits something.
    waitUntil([&] { return shell()->overPage->on(); });
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(crashyRacing().score));
}

TEST_F(CrashyRacingTest, StaysOnItsFiveLanes) {
    open("CrashyRacing");
    for (auto [press, lane] : {std::pair("TurnLeftButton", -8.0f), {"TurnRightButton", 8.0f}}) {
        // From the middle two turns reach the left edge, and from there four reach the right one;
        // the presses left over must not lead off the road.
        for (int i = 0; i < 6; i++) {
            player()->object().call(press);
            player()->object().call(press);  // not before the first one is through
            // A turn takes 0.3 seconds, so the next round finds the car ready again.
            runSeconds(0.35);
        }
        EXPECT_EQ(player()->object().position().x, lane);
    }
    EXPECT_EQ(player()->currentSpeed, 45);
}

TEST_F(CrashyRacingTest, TrafficDodgesWhatStandsInItsWay) {
    struct Case {
        float lane, beside, goal;  // the other car's lane, 0: none
    };
    // A car in an outer lane can only move inwards, so 8 goes to 4, and stays at 8 when 4 is
    // taken. From 4 with 8 taken it goes to 0.
    for (const Case& one : {Case{8, 0, 4}, {8, 4, 8}, {-8, 0, -4}, {4, 8, 0}}) {
        open("CrashyRacing", 3, true);
        auto park = [&](float x, float z) {
            Ref<Object> car = copy(game()->carArray[0], Vec3(x, 0, z));
            car->get<RAC_CarController>()->drive(0, 0.6f, false);
            return car;
        };
        Ref<Object> car = park(one.lane, 50);
        // This one, 12 further on in the same lane, is the obstacle.
        park(one.lane, 62);
        if (one.beside != 0) park(one.beside, 50);
        runSeconds(1);
        EXPECT_NEAR(car->position().x, one.goal, 0.01f) << one.lane;
    }
}

TEST_F(CrashyRacingTest, WrecksAreAsNewWhenTheyComeBack) {
    open("CrashyRacing");
    // The player must outlast the whole test, since only a moving camera gets cars taken back and
    // laid again.
    player()->get<MeshCollider3D>()->setOn(false);
    runSeconds(5);
    Ref<RAC_CarController> car = findOne<RAC_CarController>();
    car->wreck();
    car->get<Body3D>()->addTurnImpulse({50, 50, 50});
    runSeconds(1);
    // Proves that the wreck really tumbled; otherwise the upright car at the end would show
    // nothing.
    EXPECT_GT(angleBetween(car->object().turn(), Quat(1, 0, 0, 0)), 5);
    // Up to 20 seconds for the wreck to be taken back, then up to 300 until the pool gives out the
    // same car again.
    for (int i = 0; i < 200 && car->object().on(); i++) runSeconds(0.1);
    for (int i = 0; i < 3000 && !car->object().on(); i++) runSeconds(0.1);
    // A car that never came back would make the checks below meaningless.
    ASSERT_TRUE(car->object().on());
    EXPECT_FALSE(car->stopMoving);
    EXPECT_TRUE(car->get<Body3D>()->freezeTurnX);
    EXPECT_GT(car->object().up().y, 0.99f);
}

TEST_F(CrashyRacingTest, SellsCarsAndTakesThemToTheRoad) {
    // Enough for one car at 50 but not for a second: the 10 left over must still be there at the
    // end.
    LocalPrefs::SetInt("RAC_PELLMAR_COINS", 60);
    LocalPrefs::SetInt("RAC_PELLMAR_CURRENT_CHARACTER", -3);  // shows the first one
    open("CrashyRacing", 3, true);
    findOne<RAC_UIManager>()->ShowCharacterSelectionScene();
    runSeconds(0.1);
    auto shop = findOne<RAC_CharacterScroller>();
    auto swipe = [&] {
        input.feed(FingerDown{1, {1200, 500}});
        for (int i = 1; i <= 24; i++) {
            // A frame between the moves makes this a drag of 0.4 seconds and not a single jump.
            runFrame(1 / 60.0, false);
            input.feed(FingerMoved{1, {1200 - 10.0f * float(i), 500}});
        }
        input.feed(FingerUp{1, {960, 500}});
        runSeconds(1);
    };
    EXPECT_EQ(shop->currentCharacter->characterName, "CrashyBuggy");
    swipe();
    EXPECT_EQ(shop->currentCharacter->characterName, "CrashyTaxi");
    shop->UnlockCharacter();
    shop->SelectCharacter();
    EXPECT_EQ(LocalPrefs::GetInt("RAC_PELLMAR_COINS"), 10);
    EXPECT_EQ(LocalPrefs::GetInt("RAC_PELLMAR_CURRENT_CHARACTER"), 1);
    EXPECT_EQ(player()->look->mesh, shop->currentCharacter->get<Model>()->mesh);
    swipe();
    EXPECT_TRUE(shop->lockButton->on());
    // Too few coins: the car stays locked and nothing is paid.
    shop->UnlockCharacter();
    EXPECT_EQ(LocalPrefs::GetInt("RAC_PELLMAR_COINS"), 10);
    EXPECT_EQ(LocalPrefs::GetInt("CRASHYPOLICE"), 0);
}

TEST_F(CrashyRacingTest, GivesCoinsEverySixHours) {
    open("CrashyRacing", 3, true);
    auto screens = findOne<RAC_UIManager>();
    EXPECT_EQ(screens->dailyRewardBtnText[0]->text, "领取奖励!");
    screens->GrabDailyReward();
    // The second grab comes while the first is still under way.
    screens->GrabDailyReward();
    runSeconds(1);
    // Hiding is refused while the box shakes, so the page is still on.
    screens->HideRewardUI();
    EXPECT_TRUE(screens->rewardUI->object().on());
    // Hours and minutes only, as the seconds have already moved on.
    const std::string left = screens->dailyRewardBtnText[0]->text.substr(0, 5);
    EXPECT_TRUE(left == "05:59" || left == "06:00") << left;  // it follows the real clock
    loadScene("CrashyRacing");                                // the course ends while the box still shakes
    runSeconds(0.1);
    // The coins must be stored although the scene was left before the box had finished.
    int coins = LocalPrefs::GetInt("RAC_PELLMAR_COINS");
    EXPECT_TRUE(coins >= 20 && coins <= 50 && coins % 5 == 0) << coins;
}

TEST_F(CrashyRacingTest, SwipesSteerAndStirTheAirButNotOverTheSettings) {
    auto swipe = [](Vec2 way) {
        input.feed(FingerDown{1, {200, 400}}, FingerMoved{1, Vec2(200, 400) + way},
                   FingerUp{1, Vec2(200, 400) + way});
        // Longer than the 0.3 seconds of a turn, so the car has reached its lane when it is looked
        // at.
        runSeconds(0.4);
    };
    open("CrashyRacing");
    player()->get<MeshCollider3D>()->setOn(false);
    shell()->openSettings();
    swipe({250, 0});
    shell()->settings->setOn(false);
    // Time for a swipe that was merely put off to show itself; the car must still be in the
    // middle.
    runSeconds(0.4);
    EXPECT_EQ(player()->object().position().x, 0);
    swipe({250, 0});
    EXPECT_EQ(player()->object().position().x, 4);

    player()->TurnSpeedButton();
    runSeconds(0.1);
    // The speed button alone stirs no air; it takes the vertical swipe, and the effect is over
    // within six seconds.
    EXPECT_FALSE(player()->particle->on());
    swipe({0, 400});
    EXPECT_TRUE(player()->particle->on());
    runSeconds(6);
    EXPECT_FALSE(player()->particle->on());
}

}  // namespace endless_runners::crashy_racing
