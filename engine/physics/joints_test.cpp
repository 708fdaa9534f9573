#include <gmock/gmock.h>

#include "engine/physics/areas.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "engine/world/test_world.h"

namespace {
struct Joints : testing::Test {
    ~Joints() override { endWorld(); }
    Body& body(const char* name) { return *findObject(name)->get<Body>(); }
    Vec2 place(const char* name) { return flat(findObject(name)->position()); }
};
}  // namespace

TEST_F(Joints, ARopeSwingsUntilItIsCut) {
    openScene(R"(
  - Link1: {at: [0.5, 5], Body: {}, BoxCollider: {size: [1, 0.1]}, HingeJoint: {anchor: [-0.5, 0]}}
  - Link2: {at: [1.5, 5], Body: {}, BoxCollider: {size: [1, 0.1]}, HingeJoint: {anchor: [-0.5, 0], to: Link1}}
  - Pin: {at: [2.5, 5], Body: {}, CircleCollider: {}, HingeJoint: {anchor: [-0.5, 0], to: Link2}}
)");
    float left = 0;
    for (int i = 0; i < 150; i++) {
        runSeconds(0.02);
        EXPECT_LT(glm::distance(place("Pin"), {0, 5}), 2.55f);
        left = std::min(left, place("Pin").x);
    }
    EXPECT_LT(left, -1);  // it swings through
    destroy(findObject("Link1"));
    runSeconds(2);
    EXPECT_LT(place("Pin").y, -5);
    EXPECT_LT(glm::distance(place("Pin"), place("Link2")), 1.05f);  // those two still hang together
}

TEST_F(Joints, ASlingHoldsPullsAndLetsGo) {
    openScene("  - Ball: {Body: {gravity: 0}, CircleCollider: {}, SpringJoint: {frequency: 2, damping: 0.5}}");
    runSeconds(0.1);
    body("Ball").type = BodyType::kinematic;
    findObject("Ball")->get<SpringJoint>()->setOn(false);
    findObject("Ball")->setPosition(Vec2(-2, -1));
    runSeconds(0.5);
    EXPECT_EQ(place("Ball"), Vec2(-2, -1));
    body("Ball").type = BodyType::dynamic;
    body("Ball").addImpulse({10, 5});
    runSeconds(0.5);
    EXPECT_NEAR(place("Ball").x, 3, 0.3f);
    Ref<SpringJoint> spring = findObject("Ball")->get<SpringJoint>();
    spring->toAnchor = Vec2(0, 0);
    spring->length = 0;
    spring->setOn(true);
    runSeconds(5);
    EXPECT_NEAR(glm::length(place("Ball")), 0, 0.02f);
}

TEST_F(Joints, ACarDrivesOverADrawnLine) {
    std::string points;
    for (int i = 0; i <= 400; i++) points += std::string(i ? ", " : "") + "[" + std::to_string(i * 0.1f) + ", " + std::to_string(0.3f * std::sin(i * 0.05f)) + "]";
    openScene("  - Road: {at: [-2, 0], EdgeCollider: {radius: 0.1, points: [" + points + R"(]}}
  - Car:
      at: [0, 1.2]
      Body: {mass: 2}
      BoxCollider: {size: [2, 0.5]}
      WheelJoint: [{to: Back, anchor: [-0.7, -0.4], toAnchor: [0, 0], motor: true, speed: -500}, {to: Front, anchor: [0.7, -0.4], toAnchor: [0, 0], motor: true, speed: -500}]
  - Back: {at: [-0.7, 0.8], Body: {}, CircleCollider: {radius: 0.35, friction: 0.9}}
  - Front: {at: [0.7, 0.8], Body: {}, CircleCollider: {radius: 0.35, friction: 0.9}}
)");
    runSeconds(1);
    float x = place("Car").x;
    runSeconds(5);
    EXPECT_NEAR((place("Car").x - x) / 5, radians(500) * 0.35f, 0.5f);  // rolls as fast as its wheels turn
    EXPECT_NEAR(place("Back").y, 0.45f, 0.35f);
}

TEST_F(Joints, AreasPushLiftAndLetThrough) {
    openScene(R"(
  - Fan: {turn: 90, BoxCollider: {size: [20, 4], trigger: true}, PushArea: {force: [20, 0]}}
  - Leaf: {Body: {}, CircleCollider: {}}
  - Pool: {at: [20, 0], BoxCollider: {size: [10, 10], trigger: true}, WaterArea: {level: 2, density: 2, drag: 2}}
  - Duck: {at: [20, 4], Body: {}, BoxCollider: {}}
  - Shelf: {at: [40, 2], BoxCollider: {size: [10, 0.4]}, OneWay: {}}
  - Jumper: {at: [40, 0], Body: {freezeTurn: true, velocity: [0, 9]}, BoxCollider: {}}
)");
    runSeconds(0.5);
    EXPECT_NEAR(body("Leaf").velocity.y, (20 - 9.81f) * 0.5f, 0.3f);
    runSeconds(9.5);
    EXPECT_NEAR(place("Duck").y, 2, 0.03f);  // half of it is wet
    EXPECT_NEAR(place("Jumper").y, 2.7f, 0.03f);
}
