#include "games/runners/crowd_runner/crowd_runner.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/runners/crowd_runner/simulated_hand.h"

namespace runners::crowd_runner {
namespace {

// ---- The rules

int count(const std::vector<SquadRun::Event>& events, int kind) {
    return int(std::ranges::count(events, kind, &SquadRun::Event::kind));
}

// Runs on, always at the same place, until it is over or the time is.
std::vector<SquadRun::Event> follow(SquadRun& run, float x = 0, float seconds = 60) {
    std::vector<SquadRun::Event> events;
    run.start();
    for (float time = 0; time < seconds && run.state() < SquadRun::State::complete; time += 0.02f) {
        run.steer(x);
        run.advance(0.02f);
        for (const SquadRun::Event& event : run.takeEvents()) events.push_back(event);
    }
    return events;
}

TEST(CrowdRunTest, TheFirstDoorInReachChangesTheSquadOnce) {
    const Doors doors{{Bonus::Type::Add, 10}, {Bonus::Type::Multiply, 3}};
    struct Case {
        int runners;
        float x;
        int after;
    };
    for (auto [runners, x, after] :
         {Case{5, -4, 15}, {5, 4, 15}, {20, -4, 30}, {20, 4, 60}, {20, 0, 30}, {5, 0, 5}}) {
        SquadRun run({{{}, {.doors = doors}, {}}}, runners);
        const auto events = follow(run, x, 7);
        EXPECT_EQ(int(run.squad().size()), after) << runners << " at " << x;
        EXPECT_EQ(count(events, SquadRun::Event::runnersAdded), after > runners);
    }
}

TEST(CrowdRunTest, NoDoorPromisesMoreThanASquadCanHold) {
    const Doors doors{{Bonus::Type::Add, 100}, {Bonus::Type::Multiply, 3}};
    for (int runners : {100, 150, 180}) {
        const SquadRun run({{{.doors = doors}}}, runners);
        for (const Bonus& bonus : {run.doorPairs()[0].doors.leftBonus, run.doorPairs()[0].doors.rightBonus})
            EXPECT_LE(runners + bonus.runnersToAdd(runners), mostRunners);
    }
}

TEST(CrowdRunTest, ASquadStaysOnTheRoadHoweverWideItIs) {
    for (int runners : {1, 50, 200}) {
        SquadRun run({{{}, {}, {}}}, runners);
        follow(run, 100, 3);
        EXPECT_NEAR(run.place().x, std::max(roadWidth / 2 - run.radius(), 0.0f), 0.01f);
        EXPECT_LE(run.place().x + run.radius(), roadWidth / 2 + 0.01f);
    }
}

TEST(CrowdRunTest, HazardsTakeRunnersAndTheLastOneEndsIt) {
    const Patrol across{{0, 0}, 2, 12};
    SquadRun lone({{{.spikes = {across}}, {}}}, 1);
    EXPECT_EQ(count(follow(lone), SquadRun::Event::lost), 1);
    EXPECT_EQ(lone.state(), SquadRun::State::lost);

    SquadRun many({{{.saws = {across}}, {}}}, 60);
    const auto events = follow(many, 0, 5);
    EXPECT_EQ(many.state(), SquadRun::State::running);
    EXPECT_GT(count(events, SquadRun::Event::runnerDied), 5);
    EXPECT_EQ(many.squad().size() + count(events, SquadRun::Event::runnerDied), 60);

    SquadRun aside({{{.spikes = {across}}, {}}}, 5);
    EXPECT_EQ(count(follow(aside, 5, 4), SquadRun::Event::runnerDied), 0);
}

TEST(CrowdRunTest, EachRivalTakesOneRunnerAlong) {
    for (auto [rivals, left] : {std::pair(5, 15), {20, 0}, {30, 0}}) {
        SquadRun run({{{}, {.enemies = {{{0, 12}, rivals}}}, {}}}, 20);
        const auto events = follow(run, 0, 9);
        EXPECT_EQ(int(run.squad().size()), left);
        EXPECT_EQ(count(events, SquadRun::Event::runnerDied), 20 - left);
        EXPECT_EQ(int(run.enemies().size()), std::max(rivals - 20, 0));
    }
    SquadRun aside({{{}, {.enemies = {{{5, 12}, 5}}}, {}}}, 5);
    follow(aside, -6, 7);
    EXPECT_EQ(aside.squad().size(), 5) << "they don't see so far";
}

TEST(CrowdRunTest, ThePyramidLeavesALineOnEachStair) {
    const auto linesOf = [](int runners) {
        std::vector<int> lines;
        for (const Slot& slot : pyramid(runners)) {
            lines.resize(slot.line + 1);
            lines[slot.line]++;
        }
        return lines;
    };
    EXPECT_EQ(linesOf(1), std::vector{1});
    EXPECT_EQ(linesOf(4), (std::vector{3, 1}));
    EXPECT_EQ(linesOf(6), (std::vector{3, 2, 1}));
    EXPECT_LE(linesOf(mostRunners).size(), stairCount);
    EXPECT_EQ(pyramid(4).back().place.x, -0.5f);

    for (auto [runners, stairs, coins] : {std::tuple(1, 1, 45), {10, 4, 60}, {200, 16, 120}}) {
        SquadRun run({{{}}}, runners);
        const auto events = follow(run);
        EXPECT_EQ(run.state(), SquadRun::State::complete);
        EXPECT_EQ(count(events, SquadRun::Event::lineDropped), stairs);
        EXPECT_EQ(int(run.onStairs().size()), runners);
        EXPECT_EQ(coinsFor(run.stairsPassed()), coins);
    }
}

// ---- The game

class CrowdRunnerTest : public GameTest {
protected:
    Ref<CrowdUIManager> game() { return findOne<CrowdUIManager>(); }
    const SquadRun& run() { return game()->run(); }
    int coinsNow() { return LocalPrefs::GetInt("RavuzerAdozCOINS"); }
    void start(int level, int upgrades = 0) {
        LocalPrefs::SetInt("RavuzerAdozLEVEL", level);
        LocalPrefs::SetInt("SquadLevel", upgrades);
        open("CrowdRunner", 3, true);
        tapButton("开始");
        runSeconds(0.5);
    }
    // A finger that follows what a player wants.
    void play(const Player& player) {
        Random chance(1);
        std::vector<int> choices;
        const Vec2 middle(960, 300);
        input.feed(FingerDown{1, middle});
        for (double end = sceneTime() + 120;
             sceneTime() < end && run().state() < SquadRun::State::climbing;) {
            runFrame(1.0 / 30, false);
            const float x = player.steers ? wantedPlace(run(), player, chance, choices) : 0;
            input.feed(FingerMoved{1, middle + Vec2(x / game()->moveCoefficient * 1920, 0)});
        }
        input.feed(FingerUp{1, middle});
    }
};

TEST_F(CrowdRunnerTest, WhoeverSteersWellClimbsTheStairsAndGoesOnWithTheNextLevel) {
    start(0);
    EXPECT_EQ(textAt("Game/Play/Page/Level"), "第1关");
    runSeconds(5);
    EXPECT_EQ(run().place().z, 0) << "it waits for the first touch";
    play(players[0]);
    waitUntil([&] { return run().state() == SquadRun::State::complete; });
    const int prize = coinsFor(run().stairsPassed());
    EXPECT_EQ(coinsNow(), prize);
    EXPECT_EQ(LocalPrefs::GetInt("RavuzerAdozLEVEL"), 1);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
    runSeconds(6);
    EXPECT_TRUE(shell()->wonSign->on());
    EXPECT_EQ(textAt("Game/Over/Coins"), toText(prize));
    tapButton("下一关");
    runSeconds(1);
    EXPECT_EQ(textAt("Game/Play/Page/Level"), "第2关");
    EXPECT_EQ(run().state(), SquadRun::State::waiting);
}

TEST_F(CrowdRunnerTest, WhoeverOnlyLooksOnLosesAndTriesAgain) {
    start(4);
    play({.steers = false});
    EXPECT_EQ(run().state(), SquadRun::State::lost);
    EXPECT_GT(sceneTime(), 10);
    runSeconds(2);
    EXPECT_FALSE(shell()->wonSign->on());
    EXPECT_EQ(coinsNow(), 0);
    tapButton("再玩一次");
    runSeconds(1);
    EXPECT_EQ(textAt("Game/Play/Page/Level"), "第5关");
    EXPECT_EQ(run().squad().size(), 5);
}

TEST_F(CrowdRunnerTest, CoinsBuyRunnersForGoodAndSkinsForAll) {
    LocalPrefs::SetInt("RavuzerAdozCOINS", 99);
    start(0);
    EXPECT_FALSE(game()->UpdatePanel->shown());
    LocalPrefs::SetInt("RavuzerAdozCOINS", 350);
    start(0, 3);
    EXPECT_EQ(run().squad().size(), 8);
    tapButton("+1");
    tapButton("+1");
    EXPECT_EQ(run().squad().size(), 10);
    EXPECT_EQ(LocalPrefs::GetInt("SquadLevel"), 5);
    EXPECT_EQ(coinsNow(), 150);
    tapButton("+1");
    EXPECT_FALSE(game()->UpdatePanel->shown());
    EXPECT_EQ(run().state(), SquadRun::State::waiting) << "a press of a button doesn't set off";

    LocalPrefs::SetInt("RavuzerAdozCOINS", 100);
    open("CrowdRunner", 3, true);
    tapButton("BtnShop");
    tapButton("BtnAfter");
    runSeconds(0.5);
    tapButton("BtnBuy");
    EXPECT_EQ(coinsNow(), 0);
    EXPECT_EQ(LocalPrefs::GetInt("RavuzerAdozITEMUNLOCKED1"), 1);
    EXPECT_EQ(LocalPrefs::GetInt("LastSkin"), 0);
    runSeconds(1);
    tapButton("BtnChoose");
    EXPECT_EQ(LocalPrefs::GetInt("LastSkin"), 1);
    EXPECT_EQ(game()->squad->animal(), "rabbit");
}

TEST_F(CrowdRunnerTest, TheWheelColoursTheSquadInTheColourUnderItsPointer) {
    start(0);
    Ref<CrowdColorWheel> wheel = findOne<CrowdColorWheel>();
    std::set<int> seen;
    for (int i = 0; i < 20; i++) {
        tapOn(wheel->object());
        runSeconds(1);
        tapOn(wheel->object());  // while it turns
        runSeconds(1.5);
        const int angle = rounded(wheel->colorWheel->localAngles().z), drawn = (angle + 20) / 45 % 8;
        EXPECT_EQ((angle + 20) % 45, 0);
        EXPECT_EQ(game()->squad->color(), wheel->colors[drawn]);
        seen.insert(drawn);
    }
    EXPECT_GT(seen.size(), 5);
}

}  // namespace
}  // namespace runners::crowd_runner
