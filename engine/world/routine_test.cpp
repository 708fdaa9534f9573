#include <gmock/gmock.h>

#include "engine/world/test_world.h"

using testing::ElementsAre;

namespace {
std::vector<std::string> notes;

class Player : public Component {
public:
    Routine steps(int count) {
        for (int i = 0; i < count; i++) {
            notes.push_back("step " + std::to_string(i));
            co_await seconds(1);
        }
        notes.push_back("done");
    }
    Routine outer() {
        co_await steps(2);
        notes.push_back("outer done");
    }
    Routine hideItself() {
        object().setOn(false);
        notes.push_back("still here");
        co_await nextFrame();
        notes.push_back("never");
    }
    Routine elsewhere(On host) {
        co_await seconds(1);
        notes.push_back("elsewhere");
    }
    Routine faulty() {
        co_await nextFrame();
        Ref<Object>()->setOn(true);
    }
    Routine nested(int depth) {
        co_await nextFrame();
        if (depth > 0) co_await nested(depth - 1);
        else notes.push_back("deepest");
    }
    Task<int> answer() {
        co_await realSeconds(0.5);
        co_return 42;
    }
    Task<> ask() {
        int number = co_await answer();
        notes.push_back(std::to_string(number));
    }
    FIELDS()
};

struct Routines : testing::Test {
    Routines() {
        notes.clear();
        openScene("  - P: {Player: {}}\n  - Other: {}");
        player = findOne<Player>();
    }
    ~Routines() override { endWorld(); }
    Ref<Player> player;
};
}  // namespace

TEST_F(Routines, RunToTheirFirstWaitInTheCall) {
    Routine outer = player->outer();
    EXPECT_THAT(notes, ElementsAre("step 0"));
    runSeconds(1.1);
    EXPECT_THAT(notes, ElementsAre("step 0", "step 1"));
    runSeconds(1);
    EXPECT_THAT(notes, ElementsAre("step 0", "step 1", "done", "outer done"));
    EXPECT_FALSE(outer.running());
}

TEST_F(Routines, EndWithTheirObject) {
    Routine waiting = player->steps(2), away = player->elsewhere({*findObject("Other")});
    player->hideItself();
    EXPECT_THAT(notes, ElementsAre("step 0", "still here"));
    EXPECT_FALSE(waiting.running());
    EXPECT_FALSE(player->steps(1).running());  // refused on a hidden object
    runSeconds(1.5);
    EXPECT_THAT(notes, ElementsAre("step 0", "still here", "elsewhere"));
}

TEST_F(Routines, StoppingTheOuterStopsTheInner) {
    Routine outer = player->outer();
    outer.stop();
    runSeconds(3);
    EXPECT_THAT(notes, ElementsAre("step 0"));
}

TEST_F(Routines, FaultsEndOnlyTheirRoutine) {
    int errors = logCounts().errors;
    Routine faulty = player->faulty();
    runSeconds(0.1);
    EXPECT_FALSE(faulty.running());
    EXPECT_EQ(logCounts().errors, errors + 1);
}

TEST_F(Routines, DeepNestingKeepsTheStackFlat) {
    player->nested(20000);
    for (int i = 0; i < 20010; i++) runFrame(0.001, false);
    EXPECT_THAT(notes, ElementsAre("deepest"));
}

TEST_F(Routines, TasksGiveResultsAndOutliveTheirCaller) {
    setTimeScale(0);
    player->ask();
    destroy(Ref<Object>(player->object()));
    runSeconds(1);
    EXPECT_THAT(notes, ElementsAre("42"));
}

TEST_F(Routines, TimedCallsSurviveHidingAndCatchUp) {
    int calls = 0;
    Timer timer = player->every(0.1f, [&] { calls++; });
    player->after(0.25f, [&] { timer.cancel(); });
    player->object().setOn(false);
    runFrame(0.001, false);
    runFrame(0.22, false);
    EXPECT_EQ(calls, 2);
    runSeconds(1);
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(timer.pending());
}

TEST_F(Routines, TweensReachTheirGoalAndAddUp) {
    Object& object = player->object();
    int finished = 0;
    moveBy(object, {4, 0, 0}, 1).then(*player, [&] { finished++; });
    moveBy(object, {0, 2, 0}, 0.5f);
    punch(object, {1, 1, 0}, 0.3f);
    turnBy(object, {0, 0, 720}, 1);
    runSeconds(0.5);
    EXPECT_NEAR(object.localPosition().x, 2, 0.05);
    runSeconds(0.6);
    EXPECT_NEAR(object.localPosition().x, 4, 1e-4);
    EXPECT_NEAR(object.localPosition().y, 2, 1e-4);
    EXPECT_EQ(finished, 1);

    Tween held = moveTo(object, Vec3(0), 1).then(*player, [&] { finished++; });
    held.end(true, false);
    EXPECT_EQ(object.position(), Vec3(0));
    EXPECT_EQ(finished, 1);

    std::vector<int> order;
    sequence(*player)
        .add(moveTo(object, Vec3(1), 0.2f))
        .call([&] { order.push_back(1); })
        .wait(0.2f)
        .call([&] { order.push_back(2); });
    runSeconds(0.3);
    EXPECT_THAT(order, ElementsAre(1));
    runSeconds(0.2);
    EXPECT_THAT(order, ElementsAre(1, 2));
}
