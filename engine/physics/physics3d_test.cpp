// Bodies, searches and the character mover in space.
#include <gmock/gmock.h>

#include "engine/physics/body3d.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/events.h"
#include "engine/physics/search3d.h"
#include "engine/world/test_world.h"

using testing::ElementsAre;

namespace {
// One log for every SpaceEar, in the order in which the events arrive. InSpace clears it before
// each test, so a test can compare the whole list.
std::vector<std::string> heard;

// Notes an overlap's start as "+", its end as "-" and a contact as "*", with the hearer's name
// first. Only the start of a contact is noted, so a stack at rest adds no further lines.
class SpaceEar : public Component {
public:
    float impulse = 0, speed = 0;
    void overlapEnter(const Overlap& hit) override { heard.push_back(object().name + "+" + hit.other.name); }
    void overlapExit(const Overlap& hit) override { heard.push_back(object().name + "-" + hit.other.name); }
    void contactEnter(const Contact& hit) override {
        heard.push_back(object().name + "*" + hit.other.name);
        speed = glm::length(hit.velocity);
        impulse = hit.impulse;
    }
    FIELDS()
};

struct InSpace : testing::Test {
    InSpace() { heard.clear(); }
    ~InSpace() override { endWorld(); }
    Vec3 place(const char* name) { return findObject(name)->position(); }
    Body3D& body(const char* name) { return *findObject(name)->get<Body3D>(); }
};
}  // namespace

TEST_F(InSpace, BodiesFallBounceStackAndRest) {
    openScene(R"(
  - Floor: {at: [0, -1, 0], BoxCollider3D: {size: [100, 2, 100]}}
  - Low: {at: [0, 0.6, 0], Body3D: {}, BoxCollider3D: {}}
  - High: {at: [0, 1.8, 0], Body3D: {}, BoxCollider3D: {}, SpaceEar: {}}
  - Ball: {at: [5, 0.5, 0], Body3D: {}, SphereCollider3D: {}}
  - Rubber: {at: [-5, 4, 0], Body3D: {}, SphereCollider3D: {bounce: 1}}
  - Bullet: {at: [10, 5, -100], Body3D: {gravity: 0, velocity: [0, 0, 300]}, SphereCollider3D: {}, SpaceEar: {}}
  - Wall: {at: [10, 5, 0], BoxCollider3D: {size: [10, 10, 0.2]}}
  - Gate: {at: [10, 5, -50], BoxCollider3D: {size: [10, 10, 0.2], trigger: true}}
)");
    runSeconds(2);
    // The floor's top is at -1 + 2 / 2 = 0, so the two unit boxes rest with their centres at 0.5
    // and 1.5.
    EXPECT_NEAR(place("High").y, 1.5f, 0.03f);
    EXPECT_TRUE(body("High").resting());
    // At 300 a second the bullet covers 6 units in 0.02 seconds, thirty times the thickness of the
    // wall. Looking only at where it stands after each step would miss the wall.
    EXPECT_LT(place("Bullet").z, 0);
    // The order follows from the times: the gate is 50 units away and reached after about 0.17
    // seconds, High falls 0.3 onto the settled Low in about 0.25, and the wall at 100 units comes
    // after 0.33.
    EXPECT_THAT(heard, ElementsAre("Bullet+Gate", "Bullet-Gate", "High*Low", "Bullet*Wall"));
    for (int hop = 0; hop < 3; hop++) {
        // An impulse adds to the speed that is there, so what is left of the last hop is taken
        // away first.
        body("Ball").velocity = Vec3(0);
        body("Ball").addImpulse({0, 5, 0});
        float top = 0;
        // 80 frames are 1.6 seconds, while a hop lasts 2 * 5 / 9.81, about 1.02, so the ball is
        // down again before the next one.
        for (int i = 0; i < 80; i++) {
            runFrame(0.02, false);
            top = std::max(top, place("Ball").y);
        }
        // Speed 5 rises 5 * 5 / (2 * 9.81), about 1.27. The 0.5 taken off is the height of the
        // centre of the resting ball.
        EXPECT_NEAR(top - 0.5f, 25 / 2.0f / 9.81f, 0.06f);
    }
    float top = 0;
    // Falling 3.5 and coming back takes about 1.7 seconds, so these 2 seconds hold at least one
    // full return to the top.
    for (int i = 0; i < 100; i++) {
        runFrame(0.02, false);
        top = std::max(top, place("Rubber").y);
    }
    EXPECT_NEAR(top, 4, 0.02f);
    body("High").type = BodyType::kinematic;
    findObject("Low")->setOn(false);
    runSeconds(1);
    // Nothing is under High any more, yet a kinematic body does not fall.
    EXPECT_NEAR(place("High").y, 1.5f, 0.03f);
    body("High").type = BodyType::dynamic;
    body("High").addTurnImpulse({0, 1, 0});
    // A unit cube of mass 1 has an inertia of 1/6, so a turn impulse of 1 gives 6 radians a
    // second; spin is in degrees.
    EXPECT_NEAR(body("High").spin.y, 6 * 180 / pi, 5);
    runSeconds(1);
    EXPECT_NEAR(place("High").y, 0.5f, 0.03f);
}

TEST_F(InSpace, SearchesIgnoreWhereTheyStart) {
    openScene(R"(
  - Muzzle: {SphereCollider3D: {}}
  - Near: {at: [0, 0, 5], BoxCollider3D: {trigger: true}}
  - Far: {at: [0.1, 0, 200], turn: [0, 45, 0], BoxCollider3D: {}}
  - Cell: {at: [20, 0, 0], BoxCollider3D: {size: [2, 0, 2]}}
  - Hill: {at: [40, 0, 0], scale: [2, 1, -1], MeshCollider3D: {mesh: [{cone: [4, 3], at: [1, 1.5, 0]}]}}
)");
    Ray ahead{{0, 0, 0}, {0, 0, 1}};
    std::vector<CastHit3D> hits = castRayAll(ahead);
    // Muzzle surrounds the start of the ray and is left out, which leaves Near and Far.
    ASSERT_EQ(hits.size(), 2u);
    EXPECT_NEAR(hits[0].distance, 4.5f, 1e-3f);
    EXPECT_NEAR(hits[0].normal.z, -1, 1e-3f);
    // Turned by 45 degrees, Far points an edge at the ray, sqrt(0.5) before its centre. The ray
    // passes 0.1 beside that edge, where the surface lies 0.1 deeper: 200 - 0.707 + 0.1.
    EXPECT_NEAR(hits[1].distance, 200.1f - std::sqrt(0.5f), 2e-3f);
    EXPECT_EQ(castRay(ahead, endless, {.triggers = false})->object().name, "Far");
    // The distance is how far the sphere's centre travels: Near's face at 4.5 less the radius of
    // 0.5.
    EXPECT_NEAR(castSphere({0, 0, 0}, 0.5f, {0, 0, 1}, 10).front().distance, 4, 2e-3f);
    EXPECT_NEAR(castBox({0.9f, 0, 0}, {1, 1, 1}, Quat(1, 0, 0, 0), {0, 0, 1}, 300).front().distance, 4,
                0.01f);
    // Both the cell and the searched box have no height at all, and they must still meet.
    EXPECT_EQ(collidersInBox({20.5f, 0, 0.5f}, {0.5f, 0, 0.5f}).size(), 1u);
    // Near's face is 1.5 away from the centre, so a radius of 1.4 falls short and 1.6 reaches it.
    EXPECT_EQ(collidersInSphere({0, 0, 3}, 1.4f).size(), 0u);
    EXPECT_EQ(collidersInSphere({0, 0, 3}, 1.6f).size(), 1u);
    EXPECT_NEAR(castRay({{42, 10, 0}, {0, -1, 0}})->point.y, 3,
                0.1f);  // its top, stretched away from its object
    EXPECT_FALSE(findObject("Near")->get<Collider3D>()->meets({{5, 0, 5}, {0, 0, 1}}, 100));
    findObject("Near")->move({0, 0, 10});
    // No frame runs after the move, so the search itself has to notice the new place. The last
    // start is only 0.005 before the face at 14.5.
    for (Vec3 from : {Vec3(0), Vec3(0.4f, -0.3f, 0), Vec3(-0.1f, 0.45f, 14.495f)})
        EXPECT_NEAR(castRay({from, {0, 0, 1}})->distance, 14.5f - from.z, 1e-3f);
}

TEST_F(InSpace, TheMoverWalksAndTellsWhatItTouches) {
    openScene(R"(
  - Tile1: {at: [0, -0.5, 0], BoxCollider3D: {size: [4, 1, 4]}}
  - Tile2: {at: [0, -0.5, 4], BoxCollider3D: {size: [4, 1, 4]}}
  - Kerb: {at: [0, -0.3, 8], BoxCollider3D: {size: [4, 1, 4]}}
  - Wall: {at: [0, 2, 10.5], BoxCollider3D: {size: [4, 6, 1]}}
  - Coin: {at: [0, 1, 3], SphereCollider3D: {trigger: true}, SpaceEar: {}}
  - Runner: {at: [0, 1.5, 0], CharacterMover: {}}
)");
    Object& runner = *findObject("Runner");
    CharacterMover& mover = *runner.get<CharacterMover>();
    std::vector<std::string> met;
    mover.met.add(mover, [&](const Contact& contact) { met.push_back(contact.other.name); });
    EXPECT_EQ(mover.move({0, -0.1f, 0}), 0);
    EXPECT_EQ(mover.move({0, -2, 0}), CharacterMover::below);
    // The feet are 1 below the centre, so the runner stands at 1 on tiles whose top is at 0.
    EXPECT_NEAR(runner.position().y, 1, 0.02f);
    EXPECT_EQ(mover.move(Vec3(0)), CharacterMover::below);
    EXPECT_THAT(met, ElementsAre("Tile1", "Tile1"));
    EXPECT_EQ(mover.move({0, 0.1f, 0}), 0);
    // 70 moves of 0.1 lead to z = 7, past the joint at 2 and the kerb's edge at 6. The kerb's top
    // is 0.2 higher, hence the final height of 1.2.
    for (int i = 0; i < 70; i++) {  // over the joint and up the kerb
        EXPECT_EQ(mover.move({0, -0.1f, 0.1f}), CharacterMover::below) << i;
        runFrame(0.02, false);
    }
    EXPECT_NEAR(runner.position().z, 7, 0.1f);
    EXPECT_NEAR(runner.position().y, 1.2f, 0.02f);
    EXPECT_THAT(heard, ElementsAre("Coin+Runner", "Coin-Runner"));
    met.clear();
    EXPECT_EQ(mover.move({0.5f, -0.1f, 5}), CharacterMover::below | CharacterMover::side);
    // The wall's face is at 10 and the runner stops half a unit before it, while the sideways part
    // of the move is kept.
    EXPECT_NEAR(runner.position().z, 9.5f, 0.02f);
    EXPECT_NEAR(runner.position().x, 0.5f, 0.02f);  // along the wall
    EXPECT_THAT(met, ElementsAre("Wall", "Kerb"));
    runner.setPosition(Vec3(0, 1, 4));  // written into the ground's edge or not, the next move starts there
    EXPECT_EQ(mover.move({0, -0.1f, 0}), CharacterMover::below);
}
