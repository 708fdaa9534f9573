/*
 * Plays tweens and an object pool through whole frames and compares what can be seen from outside:
 * positions, angles, colours and the order of calls. The fixture opens a small scene and keeps
 * refs to its Thing and the Swatch on it. A test sets tweens going, steps the world on by quarter
 * seconds and checks the values between, so an expected list reads as a course in time.
 */
#include <gmock/gmock.h>

#include "engine/world/pool.h"
#include "engine/world/round.h"
#include "engine/world/test_world.h"

using testing::ElementsAre;

namespace {
class Swatch : public Component {
public:
    Color color = Color::black;
    FIELDS()
};

struct Tweens : testing::Test {
    Tweens() {
        openScene("  - Thing: {Swatch: {}}\n  - Shelf: {turn: 90}");
        thing = findObject("Thing");
        owner = thing->get<Swatch>();
    }
    ~Tweens() override { endWorld(); }

    // Where the thing is along x after each frame of a quarter second.
    std::vector<float> xs(int frames) const {
        // A place is noted after its frame has run, so the first entry stands for 0.25 s and the
        // place at the outset is not in the list.
        std::vector<float> seen;
        while (frames-- > 0) {
            runFrame(0.25, false);
            seen.push_back(rounded(thing->position().x, 3));
        }
        return seen;
    }

    Ref<Object> thing;
    Ref<Swatch> owner;
};
using Pools = Tweens;
}  // namespace

TEST_F(Tweens, TakeTheCourseThatIsAsked) {
    // Unaltered, the way covers 2 in each frame. Where a plain loop turns over, the new pass
    // already shows: at 0.5 s "loop" stands at 0, not 4, and only the last pass stays at its goal.
    // With physics steps the first frame ends at 1.92, which is 0.24 s of the way.
    const struct {
        const char* name;
        std::function<void(Tween)> set;  // on the way from 0 to 4 in half a second
        std::vector<float> xs;
    } cases[] = {
        {"loop", [](Tween way) { way.loop(2); }, {2, 0, 2, 4, 4}},
        {"there and back", [](Tween way) { way.loop(2, true); }, {2, 4, 2, 0, 0}},
        {"onward", [](Tween way) { way.loopOnward(2); }, {2, 4, 4, 4}},
        {"each delayed", [](Tween way) { way.delayEachLoop(0.25f).loop(2, true); }, {0, 2, 4, 4, 2, 0}},
        {"surplus", [](Tween way) { way.delay(0.125f); }, {1, 3, 4}},
        {"no surplus", [](Tween way) { way.delay(0.125f).dropSurplus(); }, {0, 2, 4}},
        {"from", [](Tween way) { way.from(8).delay(0.5f); }, {8, 8, 6, 4}},
        {"read late",
         [&](Tween way) {
             // The start is read when the wait is over, so the way leads from 2 to 4 and passes 3.
             way.delay(0.25f), thing->move({2, 0, 0});
         },
         {2, 3, 4}},
        {"read early",
         [&](Tween way) {
             // The start was read as 0 before this move, so the first frame shows 2, half of 0 to
             // 4, and not 3.
             way.fromHere(), thing->move({2, 0, 0});
         },
         {2, 4}},
        {"formula", [](Tween way) { way.ease([](float t) { return t < 1 ? 3 * t : 1; }); }, {6, 4}},
        {"clamped", [](Tween way) { way.ease([](float t) { return 3 * t; }).clamped(); }, {4, 4}},
        {"longer", [&](Tween way) { way.lasting(1); }, {1, 2, 3, 4}},
        {"replaced", [&](Tween) { moveTo(*thing, Vec3(-1), 0.25f).alone(); }, {-1, -1}},
        {"other axis", [&](Tween) { moveTo(*thing, Axis::y, 1, 1).alone(); }, {2, 4}},
        {"with the steps", [](Tween way) { way.beat(Tween::Beat::physicsStep); }, {1.92f, 4}},
        {"in a loop of two",
         [&](Tween way) {
             // One pass lasts 0.75 s. At that moment the second begins from 0, so the 3 at the end
             // of the first is not seen; it shows only at 1.5 s, when no pass follows.
             sequence(*owner).add(way).add(moveBy(*thing, {-1, 0, 0}, 0.25f)).loop(2);
         },
         {2, 4, 0, 2, 4, 3}},
        {"endless member",
         [&](Tween way) { sequence(*owner).wait(0.25f).add(way.loop(-1, true)); },
         {0, 2, 4, 2}},
        {"at once",
         [&](Tween way) { way.then(*owner, [&] {
                              // The first way reaches 4 in the second frame, and the new one moves
                              // within that same frame: 4 + 1 = 5.
                              moveBy(*thing, {2, 0, 0}, 0.5f).startAtOnce();
                          }); },
         {2, 5, 6}},
    };
    // A new scene puts the thing back at 0, and both refs must be taken from it again.
    for (auto& one : cases) {
        openScene("  - Thing: {Swatch: {}}");
        thing = findObject("Thing");
        owner = thing->get<Swatch>();
        one.set(moveTo(*thing, Axis::x, 4, 0.5f));
        EXPECT_EQ(xs(int(one.xs.size())), one.xs) << one.name;
    }
}

// The shelf above is turned by 90, yet the places and angles expected here are those of the world:
// 45 is half of the way from 0 to 90.
TEST_F(Tweens, JumpTurnAndKeepColoursInRange) {
    thing->setParent(findObject("Shelf"));
    jumpTo(*thing, {2, 0, 0}, 1.5f, 1);
    turnInWorldTo(*thing, turnAbout({0, 1, 0}, 90), 1);
    change(*owner, owner->color, Color::white, 0.6f).ease(Ease::OutBack);
    xs(2);
    EXPECT_LT(glm::distance(thing->position(), Vec3(1, 1.5f, 0)), 1e-4);
    EXPECT_NEAR(thing->angles().y, 45, 0.1);
    // At 0.5 of 0.6 s this ease is past its goal, at about 1.035, so the colour equals white only
    // because it is kept in range.
    EXPECT_EQ(owner->color, Color::white);
    xs(2);
    EXPECT_LT(glm::distance(thing->position(), Vec3(2, 0, 0)), 1e-4);
}

// The pause moves from 0.6 to 0.9 s. The frame at 0.75 s gives "[.", the one at 1 s gives ".]!",
// and the fifth adds nothing.
TEST_F(Tweens, CallOnlyWhileTheyMoveAndCallsAddUp) {
    std::string calls;
    auto note = [&](char sign) { return [&calls, sign] { calls += sign; }; };
    Round round;
    round.add(pauseFor(*owner, 0.3f)
                  .delay(0.6f)
                  .onStart(*owner, note('['))
                  .onStep(*owner, note('.'))
                  .then(*owner, note(']'))
                  .then(*owner, note('!')));
    EXPECT_TRUE(round.running());
    xs(5);
    EXPECT_EQ(calls, "[..]!");
    EXPECT_FALSE(round.running());
}

TEST_F(Tweens, OfTheGameEndTogether) {
    Ref<Object> host = makeObject("Host"), page = makeObject("Page");
    keepForever(*host);
    sequence(*owner).add(moveTo(*thing, Axis::x, 4, 1));
    scaleTo(*host, 2, 0.25f);
    scaleTo(*page, 2, 0.25f).unscaled();
    // The sequence stops where it is, at 0. The tweens of a kept object and of unscaled time go
    // on, so both scales reach 2 and add up to 4.
    endAllTweens();
    EXPECT_THAT(xs(2), ElementsAre(0, 0));
    EXPECT_EQ(host->localScale() + page->localScale(), Vec3(4));
}

TEST_F(Pools, GrowToTheirLimitAndTakeCopiesHome) {
    Ref<Object> shelf = findObject("Shelf");
    Pool pool(thing, shelf,
              {.empty = Pool::Empty::makeOrNothing,
               .most = 3,
               .restore = false,
               .backToParent = true,
               .made = [](Object& copy, int number) { copy.name = "Bus e" + std::to_string(number); },
               .show = [](Object& copy, bool shown) { copy.get<Swatch>()->color.a = shown; }});
    pool.fillUpTo(2);
    // Two copies exist already, so this makes none. The third take makes "Bus e2", and the fourth
    // finds the limit of 3 reached and gets nothing.
    pool.fillUpTo(1);
    Ref<Object> first = pool.takeUnder(thing), second = pool.take();
    EXPECT_FALSE(pool.lastWasNew());
    EXPECT_EQ(pool.take()->name, "Bus e2");
    EXPECT_TRUE(pool.lastWasNew());
    EXPECT_FALSE(pool.take());

    EXPECT_FALSE(Pool::giveBackToItsPool(thing));
    EXPECT_TRUE(Pool::giveBackToItsPool(first));
    EXPECT_EQ(first->parent(), shelf);
    // With a show function of its own the pool leaves the copy switched on; only the alpha tells
    // that it is put away.
    EXPECT_TRUE(first->on() && first->get<Swatch>()->color.a == 0);
    pool.giveBackAfter(second, 0.2f);
    xs(1);
    EXPECT_EQ(pool.inUse().size(), 1u);

    // The copies leave the shelf by the next frame, and numbering starts again at 0.
    pool.destroyAll();
    xs(1);
    EXPECT_EQ(shelf->childCount(), 0);
    EXPECT_EQ(pool.take()->name, "Bus e0");
}
