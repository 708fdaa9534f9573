#include <gmock/gmock.h>

#include "engine/base/files.h"
#include "engine/physics/areas.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "engine/world/test_world.h"

namespace {
struct Joints : testing::Test {
    // From engine/physics/samples.
    static void openSample(const std::string& name) {
        static std::shared_ptr<void> source;
        std::string text = readText("engine/physics/samples/" + name + ".scene");
        source = addContentSource(
            std::make_shared<TextSource>(std::map<std::string, std::string>{{name + ".scene", text}}));
        loadScene(name);
        runFrame(0, false);
    }
    ~Joints() override { endWorld(); }
    Body& body(const char* name) { return *findObject(name)->get<Body>(); }
    Vec2 place(const char* name) { return flat(findObject(name)->position()); }
};
}  // namespace

TEST_F(Joints, ARopeSwingsUntilItIsCut) {
    openSample("Rope");
    float left = 0;
    for (int i = 0; i < 150; i++) {
        runFrame(0.02, false);
        EXPECT_LT(glm::distance(place("Ball"), {0, 4}), 3.56f);
        left = std::min(left, place("Ball").x);
    }
    EXPECT_LT(left, -1);  // it swings through
    destroy(findObject("Link2"));
    runSeconds(2);
    EXPECT_LT(place("Ball").y, -5);
    EXPECT_GT(place("Link1").y, 3);
    EXPECT_LT(glm::distance(place("Ball"), place("Link3")), 1.05f);  // those two still hang together
}

TEST_F(Joints, ASlingHoldsPullsAndLetsGo) {
    openSample("Sling");
    Ref<SpringJoint> spring = findObject("Ball")->get<SpringJoint>();
    float right = -4;
    for (int i = 0; i < 30; i++) {
        runFrame(0.02, false);
        right = std::max(right, place("Ball").x);
    }
    EXPECT_GT(right, -3.2f);  // swings past the fork
    runSeconds(8);
    EXPECT_NEAR(glm::distance(place("Ball"), {-4, 0}), 0, 0.02f);
    body("Ball").type = BodyType::kinematic;
    spring->setOn(false);
    findObject("Ball")->setPosition(Vec2(-6, -1));
    runSeconds(0.5);
    EXPECT_EQ(place("Ball"), Vec2(-6, -1));
    body("Ball").type = BodyType::dynamic;
    body("Ball").addImpulse({10, 5});
    runSeconds(0.5);
    EXPECT_NEAR(place("Ball").x, -1, 0.3f);
}

TEST_F(Joints, ACarDrivesOverADrawnLine) {
    openSample("Car");
    // A long smooth stroke instead, as a finger draws it.
    std::vector<Vec2> points;
    for (int i = 0; i <= 400; i++)
        points.emplace_back(float(i) * 0.1f - 8, 0.3f * std::sin(float(i) * 0.05f));
    findObject("Road")->get<EdgeCollider>()->points = points;
    runSeconds(2);
    float x = place("Car").x, least = 100, most = 0;
    for (int i = 0; i < 200; i++) {
        runFrame(0.02, false);
        least = std::min(least, body("Car").velocity.x);
        most = std::max(most, body("Car").velocity.x);
    }
    EXPECT_NEAR((place("Car").x - x) / 4, radians(300) * 0.35f, 0.1f);  // rolls as fast as its wheels turn
    EXPECT_GT(least, most * 0.8f);                                      // no bumps at the joints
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
