// What bodies of the plane do, checked against what play was tuned to.
#include <gmock/gmock.h>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "engine/physics/physics.h"
#include "engine/physics/search.h"
#include "engine/world/test_world.h"

namespace {
// Remembers the last contact and the highest speed of one.
class Feeler : public Component {
public:
    int points = 0, stays = 0;
    Vec3 normal{0};
    float impulse = 0, speed = 0;
    void contactEnter(const Contact& hit) override {
        points = hit.points;
        normal = hit.normal;
        impulse = hit.impulse;
        speed = glm::length(hit.velocity);
    }
    void contactStay(const Contact&) override { stays++; }
    FIELDS()
};

struct Bodies : testing::Test {
    // Each test opens its own scene, so nothing may be left over for the next.
    ~Bodies() override { endWorld(); }
    Body& body(const char* name) { return *findObject(name)->get<Body>(); }
    Vec2 place(const char* name) { return flat(findObject(name)->position()); }
    float highest(const char* name, double seconds) {
        float top = -1e9f;
        // One frame for each step of 0.02 seconds, so that no step's height is missed.
        for (double t = 0; t < seconds; t += 0.02) {
            runFrame(0.02, false);
            top = std::max(top, place(name).y);
        }
        return top;
    }
};
}  // namespace

TEST_F(Bodies, JumpsAndPushesComeOutAsTuned) {
    openScene(
        "  - Ball: {Body: {}, CircleCollider: {}}\n  - Crate: {at: [50, 0], Body: {mass: 1, gravity: 0}, "
        "BoxCollider: {size: [3, 3]}}");
    // Heights are speed² / 20, as under a gravity of 10: 3 gives 0.45 and 10 gives 5.
    const std::pair<float, float> jumps[] = {{3, 0.45f}, {10, 5}};
    for (auto [speed, height] : jumps) {
        findObject("Ball")->setPosition(Vec2(0));
        body("Ball").velocity = {0, speed};
        EXPECT_NEAR(highest("Ball", 2), height, height * 0.05f);
    }
    // A force lasts one step: 190 × 0.02 = 3.8 and 900 × 0.02 = 18. The remaining steps of the 0.1
    // seconds must add nothing.
    const std::pair<float, float> forces[] = {{190, 3.8f}, {900, 18}};
    for (auto [force, speed] : forces) {
        body("Crate").velocity = {0, 0};
        body("Crate").addForce({force, 0});
        runSeconds(0.1);
        EXPECT_NEAR(body("Crate").velocity.x, speed, 1e-3f);
    }
    body("Crate").drag = 5;
    body("Crate").velocity = {11, 0};
    runFrame(0.02, false);
    // Drag divides the speed once a step: 11 / (1 + 5 × 0.02) = 10.
    EXPECT_NEAR(body("Crate").velocity.x, 10, 1e-3f);
}

TEST_F(Bodies, BouncingKeepsItsHeight) {
    openScene(R"(
  - Floor: {at: [0, -1], BoxCollider: {size: [100, 2]}}
  - Ball: {at: [0, 4], Body: {}, CircleCollider: {bounce: 1}}
  - Soft: {at: [10, 4], Body: {}, CircleCollider: {bounce: 0.5}}
  - Slow: {at: [20, 0.53], Body: {}, CircleCollider: {bounce: 1}}
)");
    // Lets it bounce for a long time first, so that small gains or losses in each bounce add up
    // and show.
    runSeconds(20);
    EXPECT_NEAR(highest("Ball", 3), 4, 0.1f);
    // It falls only 0.03 and lands at less than 1 unit a second; even such slow hits have to
    // bounce.
    EXPECT_NEAR(highest("Slow", 1), 0.53f, 0.02f);
    // Its lower edge starts 4 above the floor. Half the speed gives a quarter of the height, so it
    // rises by 1 and its middle reaches 1.5. It lands after about 0.9 seconds, so the second run
    // below sees the first bounce.
    findObject("Soft")->setPosition(Vec2(10, 4.5f));
    body("Soft").velocity = {0, 0};
    runSeconds(1);
    EXPECT_NEAR(highest("Soft", 0.8), 1.5f, 0.06f);
}

TEST_F(Bodies, TellWhatTheyHit) {
    openScene(R"(
  - Floor: {at: [0, -1], BoxCollider: {size: [100, 2]}}
  - Box: {at: [0, 3], Body: {mass: 2, gravity: 0, velocity: [0, -5]}, BoxCollider: {}, Feeler: {}}
  - Ball: {at: [5, 3], Body: {gravity: 0, velocity: [0, -300]}, CircleCollider: {}, Feeler: {}}
)");
    runSeconds(1);
    Feeler &box = *findObject("Box")->get<Feeler>(), &ball = *findObject("Ball")->get<Feeler>();
    EXPECT_NEAR(box.speed, 5, 1e-3f);
    // Mass 2 stopped from speed 5 takes an impulse of 10.
    EXPECT_NEAR(box.impulse, 10, 0.1f);
    // A flat side rests on its two corners, a ball on one point.
    EXPECT_EQ(box.points, 2);
    EXPECT_NEAR(box.normal.y, 1, 1e-3f);
    EXPECT_EQ(ball.points, 1);
    EXPECT_NEAR(ball.speed, 300, 1);
    // At 300 it covers 6 units a step, enough to get from 3 above the floor to below its underside
    // at -2 without ever overlapping it.
    EXPECT_NEAR(place("Ball").y, 0.5f, 0.02f);  // not through the floor
    int before = box.stays;
    body("Box").gravity = 1;
    runSeconds(10);
    // 10 seconds are 500 steps with one call each, which holds only as long as bodies never fall
    // asleep.
    EXPECT_EQ(box.stays, before + 500);  // resting things go on touching
}

TEST_F(Bodies, LieOnTopOfAThickLine) {
    openScene(R"(
  - Road: {EdgeCollider: {points: [[-9, 0], [9, 0]], radius: 0.25}}
  - Ball: {at: [0, 3], Body: {}, CircleCollider: {}}
  - Box: {at: [5, 3], Body: {}, BoxCollider: {}}
)");
    runSeconds(3);
    // The line's radius of 0.25 plus half a body's height of 0.5.
    for (const char* name : {"Ball", "Box"}) EXPECT_NEAR(place(name).y, 0.75f, 0.02f) << name;
}

TEST_F(Bodies, FollowWhatIsWrittenToThem) {
    openScene(R"(
  - Wall: {at: [3, 0], BoxCollider: {size: [2, 100]}}
  - Runner: {Body: {freezeTurn: true}, BoxCollider: {}}
  - Column:
      at: [-20, 0]
      children:
        - Top: {BoxCollider: {size: [4, 1]}}
        - Rider: {at: [0, 1.02], Body: {}, BoxCollider: {}}
  - Rail: {at: [-40, 0], Body: {freezeX: true, gravity: 0}, BoxCollider: {}}
  - Pusher: {at: [-41.2, 0.2], Body: {gravity: 0, velocity: [4, 0]}, BoxCollider: {}}
)");
    for (int i = 0; i < 60; i++) {  // pushed into the wall by hand, it falls on
        findObject("Runner")->move({0.05f, 0, 0});
        runFrame(0.02, false);
    }
    // The moves add up to 3, but the wall begins at 2 and the runner is half a unit wide to each
    // side, so it should stay near 1.5.
    EXPECT_LT(place("Runner").x, 1.7f);
    // 1.2 seconds of free fall give about -12, so the wall may hardly slow it.
    EXPECT_LT(body("Runner").velocity.y, -10);
    Object& column = *findObject("Column");
    for (int i = 0; i < 100; i++) {
        // Carries the rider sideways and up and down at once, through the place of the parent
        // alone.
        column.setPosition(Vec2(-20 + i * 0.02f, std::sin(i * 0.1f)));
        runFrame(0.02, false);
    }
    EXPECT_NEAR(place("Rider").y - place("Column/Top").y, 1.01f, 0.1f);
    EXPECT_NEAR(place("Rider").x - place("Column/Top").x, 0, 0.1f);
    // Compared exactly: a frozen coordinate is put back as it was, however hard the pusher hits.
    EXPECT_EQ(place("Rail").x, -40);
}

TEST_F(Bodies, StayInsideATurningMaze) {
    openScene(R"(
  - Maze:
      Body: {type: kinematic, spin: 90}
      BoxCollider: [{size: [6, 0.2], offset: [0, 3]}, {size: [6, 0.2], offset: [0, -3]}, {size: [0.2, 6], offset: [3, 0]}, {size: [0.2, 6], offset: [-3, 0]}, {size: [3, 0.2]}]
  - Ball: {at: [0, 1], Body: {}, CircleCollider: {radius: 0.25, bounce: 0.3}}
)");
    for (int i = 0; i < 40; i++) {
        runSeconds(0.5);
        Vec3 inside = findObject("Maze")->toLocal(findObject("Ball")->position());
        // The walls' inner faces are at 2.9 and the ball's radius is 0.25, so its middle may reach
        // 2.65; the rest is tolerance.
        EXPECT_LT(std::max(std::abs(inside.x), std::abs(inside.y)), 2.7f) << i;
    }
    // 20 seconds at 90 degrees a second are five full turns.
    EXPECT_NEAR(findObject("Maze")->angles().z, 0, 1);
}

TEST_F(Bodies, FormAndSplitInPlay) {
    openScene(R"(
  - Floor: {at: [0, -1], BoxCollider: {size: [100, 2]}}
  - Stroke:
      at: [0, 5]
      children:
        - Left: {at: [-1, 0], BoxCollider: {size: [2, 0.2]}}
        - Right: {at: [1, 0], BoxCollider: {size: [2, 0.2]}}
)");
    runSeconds(1);
    // Colliders without a body stand still, even in mid-air.
    EXPECT_EQ(place("Stroke/Left").y, 5);
    // The new body takes over the colliders of both children, which then fall as one until they
    // lie half their height of 0.2 above the floor.
    findObject("Stroke")->add<Body>().mass = 300;
    runSeconds(3);
    EXPECT_NEAR(place("Stroke/Left").y, 0.1f, 0.03f);
    EXPECT_NEAR(place("Stroke/Right").y, 0.1f, 0.03f);
    // Left now has a body of its own with mass 1 and leaves at speed 10. Had the impulse gone to
    // the 300 of the stroke, it would hardly rise.
    findObject("Stroke/Left")->add<Body>().addImpulse({0, 10});
    runSeconds(0.5);
    EXPECT_GT(place("Stroke/Left").y, 2);
    EXPECT_NEAR(place("Stroke/Right").y, 0.1f, 0.03f);
    destroy(Ref<Component>(findObject("Stroke")->get<Body>()));
    findObject("Stroke")->setPosition(Vec2(0, 3));
    runSeconds(1);
    // With its body gone, it no longer falls from where it's put.
    EXPECT_EQ(place("Stroke").y, 3);
}

TEST_F(Bodies, OutliveAColliderThatGetsTinyFarFromThem) {
    openScene(R"(
  - Swing: {Body: {}, children: [{Seat: {at: [3, 0.7], BoxCollider: {}}}]}
  - Kite: {Body: {}, children: [{Tail: {at: [100, 30], CircleCollider: {radius: 0.02}}}]}
)");
    // While the seat's own spread shrinks towards nothing, its squared distance stays at 9.49. For
    // the tail, 0.0002 stands against 10900, which is less than a float can tell apart there. The
    // lower limit in weigh() has to keep the inertia above 0.
    for (float size = 1; size > 1e-6f; size *= 0.7f) {
        findObject("Swing/Seat")->setLocalScale(Vec3(size));
        runFrame(0.02, false);
    }
    EXPECT_LT(place("Swing").y, -0.5f);
    EXPECT_LT(place("Kite").y, -0.5f);
}

TEST_F(Bodies, AreFoundBySearches) {
    openScene(R"(
  - Near: {at: [2, 0], CircleCollider: {trigger: true}}
  - Far: {at: [5, 0, -1], BoxCollider: {}}
  - Back: {at: [5, 0], BoxCollider: {size: [3, 3]}, layer: 2}
  - Line: {at: [0, 5], EdgeCollider: {points: [[0, 0], [4, 0]], radius: 0.275}}
  - Arrow: {at: [0, -5], PolygonCollider: {points: [[0, 0], [4, 0], [4, 4], [2, 1]]}}
)");
    auto hit = castRay({0, 0}, {1, 0});
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->object().name, "Near");
    EXPECT_NEAR(hit->distance, 1.5f, 1e-5f);
    EXPECT_NEAR(hit->normal.x, -1, 1e-5f);
    // Back is on layer 2, which a search leaves out unless asked, so two of the three are found.
    EXPECT_EQ(castRayAll({0, 0}, {1, 0}).size(), 2u);
    EXPECT_EQ(castRayAll({0, 0}, {1, 0}, endless, {.layers = ~0u}).size(), 3u);
    EXPECT_FALSE(castRay({0, 0}, {1, 0}, 1.4f));
    // A ray that starts inside a collider hits it at once.
    EXPECT_EQ(castRay({2, 0}, {-1, 0})->distance, 0);
    EXPECT_EQ(castRay({2, 0}, {1, 0}, endless, {.skip = findObject("Near")})->object().name, "Far");
    EXPECT_EQ(colliderAt({5, 0}, {.layers = ~0u})->object().name, "Far");
    // The line lies at y = 5 with radius 0.275, so these two points are just inside and just
    // outside.
    EXPECT_TRUE(colliderAt({2, 5.27f}));
    EXPECT_FALSE(colliderAt({2, 5.28f}));
    // Seen from the arrow this is (1, 0.8): above the edge from (0, 0) to (2, 1), yet inside the
    // hull around all corners.
    EXPECT_FALSE(colliderAt({1, -4.2f}));  // in the bay of the outline
    EXPECT_TRUE(colliderAt({3.5f, -2}));
    // Turned by 45 degrees, the box leads with a corner, half a diagonal or 0.707 ahead of its
    // middle.
    EXPECT_NEAR(castBox({0, 0}, {1, 1}, 45, {1, 0}, 10).front().distance, 1.5f - std::sqrt(0.5f), 2e-3f);
    // The circle reaches from 2.4 to 4.6, Near ends at 2.5 and Far begins at 4.5.
    EXPECT_EQ(collidersInCircle({3.5f, 0}, 1.1f).size(), 2u);
    findObject("Near")->setPosition(Vec2(-3, 0));
    findObject("Far")->get<BoxCollider>()->size = {2, 2};
    // Near is now behind the ray and Far begins at 5 - 1 = 4, with no frame run in between.
    EXPECT_NEAR(castRay({0, 0}, {1, 0})->distance, 4, 1e-5f);  // at once
}
