/*
 * Drives whole submarine runs through simulated input, then checks the shop and the missions.
 * SubmarineTest plays by looking ahead: freeWay picks a height from the coins and obstacles of the
 * next group, steerTo turns it into presses and releases, and playWell repeats both frame by frame
 * until a distance is reached or the submarine sinks. The pressed state lives in the fixture and
 * not in the scene, so a test that opens a second run should let go first. MissionsTest needs no
 * run: it feeds events straight to a manager in an almost empty scene and looks at what is saved.
 */
#include "games/runners/submarine/submarine.h"

#include "games/kit/game_test.h"
#include "games/kit/played_with.h"
#include "games/kit/test_play.h"
#include "games/runners/submarine/shop.h"

namespace runners::submarine {
namespace {

constexpr double frame = 1.0 / 60;

class SubmarineTest : public GameTest {
protected:
    Ref<IRT_GUIManager> game() { return findOne<IRT_GUIManager>(); }
    Ref<IRT_PlayerManager> player() { return game()->playerManager; }
    Ref<IRT_LevelGenerator> world() { return game()->levelGenerator; }
    // Relies on the order of the enum: Sinking and whatever is declared after it count as sunk.
    bool sunk() { return player()->playerStatus >= IRT_PlayerStatus::Sinking; }
    float height() { return player()->object().position().y; }

    void start(const std::string& scene = "JoyfulSubmarine") {
        open(scene, 3, true);
        tapButton("开始");
        runSeconds(0.1);
    }
    // Feeds input only when the state changes, as a finger already down can't go down again. Press
    // and release use the same finger and place, or the same pad button, so that they belong
    // together.
    void hold(bool wanted) {
        if (wanted == down) return;
        down = wanted;
        if (withPad() && wanted) input.feed(PadPressed{PadButton::south});
        else if (withPad()) input.feed(PadReleased{PadButton::south});
        else if (wanted) input.feed(FingerDown{1, {1100, 700}});
        else input.feed(FingerUp{1, {1100, 700}});
    }
    void steerTo(float goal) {
        const float speed = player()->speed;
        // Estimates where the submarine would come to rest if it were braked now, taking
        // maxVerticalSpeed as the braking rate. With speed 2 and a rate of 4 that is 2 * 2 / 8 =
        // 0.5 higher; the abs keeps the sign, so speed -2 gives 0.5 lower. Steering by the present
        // height instead would overshoot.
        const float stops = height() + speed * std::abs(speed) / (2 * player()->maxVerticalSpeed);
        const bool up = stops < goal;
        // Within 0.05 of the goal nothing is changed, which spares a flutter of presses around it.
        if (std::abs(stops - goal) > 0.05f && up != (player()->playerStatus == IRT_PlayerStatus::MovinUp)) {
            // The press may already be in the wanted state while the submarine still moves the
            // other way. hold would then send nothing, so the state is first reversed for one
            // frame to give a fresh press or release.
            if (down == up) hold(!up);
            runSeconds(frame);
            hold(up);
        }
        runSeconds(frame);
    }

    // Through the group that comes next, by the way on which its coins lie; inside it already towards the one
    // after it.
    float freeWay() {
        const float x = player()->object().position().x;
        std::vector<Ref<Object>> groups = world()->movingLayers[0]->active();
        // Groups more than 2.9 behind the submarine are passed and no longer matter; groups[0] is
        // then taken as the next one.
        std::erase_if(groups, [&](auto& group) { return group->position().x < x - 2.9f; });
        if (groups.empty()) return 0;
        const float way = nearestFree(*groups[0], coins(*groups[0]));
        if (groups.size() < 2 || groups[0]->position().x > x) return way;
        // Inside a group the submarine already leans towards the coins of the following one, but
        // by 0.7 at most, and still on a free height of this group. With way at 1 and the next
        // coins at 2.5 it aims for 1.7.
        return nearestFree(*groups[0], std::clamp(coins(*groups[1]), way - 0.7f, way + 0.7f));
    }
    // The mean height of the coins. Only direct children named "Coin" count, and the group needs
    // at least one for the division.
    float coins(Object& group) {
        float sum = 0, count = 0;
        for (auto& one : group.children())
            if (one->name == "Coin") sum += one->position().y, count++;
        return sum / count;
    }
    // Between the group's obstacles, and out of the way of a swordfish.
    float nearestFree(Object& group, float wanted) {
        std::vector<Bounds> walls;
        for (auto& wall : group.getAllBelow<Collider>())
            if (wall->object().tag == "Finish") walls.push_back(wall->bounds());
        float lowest = -2.7f, highest = 3;
        for (auto& fish : world()->torpedoLayer->active()) {
            const Vec3 at = fish->position();
            // Fish far ahead or well behind would narrow the range for nothing.
            if (at.x < -7.5f || at.x > 6) continue;
            // A fish at -1 below the submarine raises the lower limit to 0.2. One at the same
            // height or above lowers the upper limit instead.
            if (at.y < height()) lowest = std::max(lowest, at.y + 1.2f);  // it stays on its side
            else highest = std::min(highest, at.y - 1.2f);
        }
        // This start value is the answer if no height is free, or if fish above and below leave no
        // range at all.
        float best = lowest > 2.9f ? highest : lowest, cost = 1000;
        for (float y = lowest; y <= highest; y += 0.1f) {
            // Keeps 0.8 clear on both sides. A wall from 0 to 1 blocks the heights between -0.8
            // and 1.8, so a wish for 0.2 ends near -0.8, the closer edge.
            const bool free = std::ranges::none_of(
                walls, [&](const Bounds& wall) { return wall.min.y < y + 0.8f && wall.max.y > y - 0.8f; });
            if (free && std::abs(y - wanted) < cost) cost = std::abs(y - wanted), best = y;
        }
        return best;
    }
    void playWell(float distance) {
        while (!sunk() && world()->distance < distance) steerTo(freeWay());
    }
    void crash() {
        while (!sunk()) steerTo(3.2f);
        // Let go, so that the next hold(true) is a real press again.
        hold(false);
    }

private:
    bool down = false;
};

TEST_F(SubmarineTest, WhoSteersWellGetsFarAndKeepsDistanceAndCoins) {
    start();
    playWell(700);
    ASSERT_GE(world()->distance, 700);
    EXPECT_GT(game()->collectedCoins, 10);
    crash();
    // The purse begins with 1500. Comparing right after the crash, before the end page, shows that
    // the coins are credited by then.
    const int coins = 1500 + game()->collectedCoins;
    EXPECT_EQ(coinPurse().amount(), coins) << "the course may end here";
    waitUntil([&] { return shell()->overPage->on(); });
    const int distance = world()->CurrentDistance();
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(distance));
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + std::to_string(distance));
    EXPECT_EQ(LocalPrefs::GetInt("JoyfulSubmarineHistory"), distance);
    EXPECT_EQ(LocalPrefs::GetInt("IRT_BestDistance"), distance);
    EXPECT_NEAR(coinPurse().amount(), coins, 5) << "it sank through a few more";
    tapButton("再玩一次");
    runSeconds(0.5);
    EXPECT_FALSE(sunk());
    EXPECT_LT(world()->distance, 10);
}

// Also past the swordfish, which come from 40 seconds on.
TEST_F(SubmarineTest, ThereIsAWayThroughEverythingAtTwiceTheFirstSpeed) {
    for (int seed = 0; seed < 4; seed++) {
        seedRandom(seed);
        start();
        // Without the gradual increase the multiplier stays at 2 for the whole distance, so each
        // seed is tried at the same speed.
        world()->speedIncreaseRate = 0;
        world()->speedMultiplier = 2;
        playWell(2500);
        EXPECT_GE(world()->distance, 2500) << seed;
        // down outlives the scene; still set, it would swallow the first press of the next seed's
        // run.
        hold(false);
    }
}

TEST_F(SubmarineTest, WhoOnlyWatchesDoesNotGetFar) {
    start();
    EXPECT_GT(player()->speed, 0) << "it begins upwards";
    waitUntil([&] { return sunk(); });
    EXPECT_LT(world()->distance, 200);
}

TEST_F(SubmarineTest, ProtectionAfterALostShieldOutlastsItsGrace) {
    for (Powerup kind : {Powerup::ExtraSpeed, Powerup::Shield, Powerup::SonicBlast, Powerup::Revive})
        stock(kind).add(3);
    start();
    game()->UseShield();
    // The first shield is lost and the second begins 0.1 seconds later. Half a second on, the end
    // of the grace after the first must not have switched off the second. Two of the three are
    // used up, which leaves 1.
    player()->CollapseShield();
    runSeconds(0.1);
    game()->UseShield();
    runSeconds(0.5);
    EXPECT_EQ(player()->playerVulnerability, IRT_PlayerVulnerability::Shielded);
    EXPECT_EQ(stock(Powerup::Shield).amount(), 1);

    const float before = world()->speedMultiplier;
    game()->UseExtraSpeed();
    runSeconds(0.1);
    EXPECT_EQ(world()->speedMultiplier, game()->extraSpeedFactor);
    game()->UseShield();  // not now
    EXPECT_EQ(stock(Powerup::Shield).amount(), 1);
    shell()->leave(false);  // and none of it reaches the next run
    // Waits past the moment at which a timer left over from the old run would have reset the
    // speed.
    runSeconds(game()->extraSpeedLength + 1);
    EXPECT_NEAR(world()->speedMultiplier, 1, 0.1);
    EXPECT_NEAR(before, 1, 0.1);
    EXPECT_EQ(player()->playerVulnerability, IRT_PlayerVulnerability::Enabled);
}

TEST_F(SubmarineTest, ACrashMayBeFollowedByARevive) {
    stock(Powerup::Revive).add(2);
    start();
    for (const bool takes : {true, false}) {
        crash();
        waitUntil([&] { return game()->powerupButtons[3]->on(); });
        const float distance = world()->distance;
        // Worked out before the tap, while the stock is still untouched: 2 - 1 = 1 when the revive
        // is taken, then 1 - 0 = 1 when it is let pass.
        const int left = stock(Powerup::Revive).amount() - (takes ? 1 : 0);
        if (takes) tapOn(*game()->powerupButtons[3]);
        runSeconds(3.2);
        EXPECT_EQ(shell()->overPage->on(), !takes);
        EXPECT_EQ(world()->distance > distance, takes);
        EXPECT_EQ(stock(Powerup::Revive).amount(), left);
    }
}

TEST_F(SubmarineTest, HeadsetBeginsByItselfAndAgainFourSecondsAfterTheEnd) {
    // Both the input model and the plugged pad are set before the scene opens.
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    for (Powerup kind : {Powerup::Shield, Powerup::Revive}) stock(kind).add(1);
    open("JoyfulSubmarineVR", 3, true);
    runSeconds(0.5);
    EXPECT_GT(player()->speed, 0) << "it begins upwards";
    playWell(200);
    EXPECT_GT(game()->collectedCoins, 0);
    crash();
    waitUntil([&] { return shell()->overPage->on(); });
    // A revive is in stock, yet none is offered here.
    for (auto& button : game()->powerupButtons) EXPECT_FALSE(button->on());
    // 3.8 and then 4.3 seconds after the page appeared lie on either side of the four seconds.
    runSeconds(3.8);
    EXPECT_TRUE(shell()->overPage->on());
    runSeconds(0.5);
    EXPECT_FALSE(shell()->overPage->on());
    EXPECT_FALSE(sunk());
}

TEST_F(SubmarineTest, TheShopTakesExactlyThePriceAndNothingTwice) {
    open("JoyfulSubmarine", 3, true);
    Ref<SubmarineShop> shop = game()->object().find("Shop")->get<SubmarineShop>();
    shop->ToggleShopMenu();
    // Brings the purse from 1500 down to 1240, too little for submarine 2.
    coinPurse().spend(1500 - 1240);
    shop->BuySubmarine(2);
    EXPECT_EQ(coinPurse().amount(), 1240);
    // Paid for once, 1240 - 1200 = 40. The second call and the return from submarine 0 cost
    // nothing and only change the choice.
    shop->BuySubmarine(1);
    shop->BuySubmarine(1);
    shop->BuySubmarine(0);
    shop->BuySubmarine(1);
    EXPECT_EQ(coinPurse().amount(), 40);
    EXPECT_EQ(LocalPrefs::GetInt("IRT_SkinID"), 1);
    shop->BuyPowerup(1);
    // The first shield took the last 40, so this one can't be paid for and must not be handed out.
    shop->BuyPowerup(1);
    EXPECT_EQ(coinPurse().amount(), 0);
    EXPECT_EQ(stock(Powerup::Shield).amount(), 1);
    EXPECT_EQ(LocalPrefs::GetString("IRT_Missions").substr(0, 3), "001");  // to buy a shield
    // The third mission is done, and its slot has moved on to the mission with index 3.
    EXPECT_EQ(LocalPrefs::GetInt("IRT_Mission3"), 3);
}

// ---- Missions

class MissionsTest : public GameTest {
protected:
    MissionsTest() { openScene("  - Sea: {}"); }
    IRT_MissionManager& fresh(std::vector<Mission> list) {
        IRT_MissionManager& made = makeObject("Missions")->add<IRT_MissionManager>();
        made.missions = std::move(list);
        // The list has to be in place first, since loading fits the saved slots and flags to it.
        made.LoadData();
        return made;
    }
};

TEST_F(MissionsTest, GoalsAreExceededAndProgressOfSeveralRunsCountsOnce) {
    const std::vector<Mission> list = {{.kind = MissionKind::coins, .goal = 50},
                                       {.kind = MissionKind::coinsInOneRun, .goal = 30},
                                       {.kind = MissionKind::withoutCoins, .goal = 100},
                                       {.kind = MissionKind::crashBetween, .goal = 200, .from = 100}};
    IRT_MissionManager& before = fresh(list);
    before.CoinEvent(30);
    before.DistanceEvent(150, 30, false);
    EXPECT_EQ(LocalPrefs::GetString("IRT_Missions"), "0000");
    destroy(before.object());  // the course ends
    // Runs a frame after the destruction, before a successor loads what was saved.
    runFrame(0, false);
    IRT_MissionManager& missions = fresh(list);
    // Loading a second time must not add the 30 saved coins again: 30 + 20 gives 50 below.
    missions.LoadData();
    missions.CoinEvent(20);
    EXPECT_EQ(missions.status(0), "50/50");
    // Reaching 50 isn't enough, the goal has to be passed.
    EXPECT_FALSE(missions.done(0));
    missions.CoinEvent(21);
    missions.CoinEvent(31);
    EXPECT_TRUE(missions.done(0) && missions.done(1));
    missions.DistanceEvent(100, 0, false);
    EXPECT_FALSE(missions.done(2));
    EXPECT_EQ(missions.slot(0).mission, 0);  // until the run is over
    missions.LoadData();
    EXPECT_EQ(missions.slot(0).mission, 3);
    // Four missions can't refill all slots any more; -1 marks an empty one.
    EXPECT_EQ(missions.slot(1).mission, -1);
    // Unlike the goals above, the upper end of the crash range counts as inside.
    missions.CrashEvent(200);
    EXPECT_TRUE(missions.done(3));
}

TEST_F(MissionsTest, DamagedSlotsAreEmptyAndAShorterListBeginsAnew) {
    LocalPrefs::SetString("IRT_Missions", "10");
    LocalPrefs::SetInt("IRT_Mission1", 99);
    LocalPrefs::SetInt("IRT_Mission2", 2);
    LocalPrefs::SetInt("IRT_Mission3", 2);
    // The flags are too short for five missions, 99 is out of range and 2 is there twice. The
    // first mission stays done, missing flags become 0, and the slots get 1, 2 and 3 without
    // repetition.
    IRT_MissionManager& missions = fresh(std::vector<Mission>(5));
    EXPECT_EQ(missions.slot(0).mission, 1);
    EXPECT_EQ(missions.slot(1).mission, 2);
    EXPECT_EQ(missions.slot(2).mission, 3);
    EXPECT_EQ(LocalPrefs::GetString("IRT_Missions"), "10000");
    // Five saved flags don't fit four missions, so even the finished one starts again.
    IRT_MissionManager& shorter = fresh(std::vector<Mission>(4));
    EXPECT_EQ(LocalPrefs::GetString("IRT_Missions"), "0000");
    EXPECT_EQ(shorter.slot(0).mission, 0);
}

}  // namespace
}  // namespace runners::submarine
