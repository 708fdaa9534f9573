#include <gmock/gmock.h>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "engine/physics/physics.h"
#include "engine/world/rectangle.h"
#include "engine/world/test_world.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
std::vector<std::string> heard;

std::vector<std::string> takeHeard() { return std::exchange(heard, {}); }

// Writes down whom it meets; may act on it.
class Listener : public Component {
public:
    bool hides = false, kills = false;
    int stays = 0;

    void note(const char* what, const Overlap& hit) {
        heard.push_back(object().name + what + hit.other.name);
    }
    void overlapEnter(const Overlap& hit) override {
        note("+", hit);
        if (hides) object().setOn(false);
        if (kills) destroy(Ref<Object>(hit.other));
    }
    void overlapStay(const Overlap&) override { stays++; }
    void overlapExit(const Overlap& hit) override { note("-", hit); }
    void contactEnter(const Contact& hit) override { note("*", hit); }
    void contactExit(const Contact& hit) override { note("/", hit); }
    FIELDS(hides, kills)
};

struct Overlaps : testing::Test {
    Overlaps() { heard.clear(); }
    ~Overlaps() override { endWorld(); }
    Object& at(const char* name) { return *findObject(name); }
};
}  // namespace

TEST_F(Overlaps, AreHeardWhateverMovesThem) {
    openScene(R"(
  - A: {at: [-3, 0], Listener: {}, CircleCollider: {trigger: true}}
  - Carrier:
      at: [3, 0]
      children:
        - B: {BoxCollider: {}, Listener: {}}
)");
    runSeconds(0.1);
    EXPECT_THAT(takeHeard(), IsEmpty());
    moveTo(at("A"), {2.3f, 0, 0}, 0.2f);
    runSeconds(0.3);
    EXPECT_THAT(takeHeard(), ElementsAre("A+B", "B+A"));
    for (int i = 0; i < 20; i++) {  // carried around each other, never apart
        at("A").move({0, i % 2 ? 0.3f : -0.3f, 0});
        at("Carrier").setLocalScale(i % 2 ? 1 : 1.5f);
        runSeconds(0.05);
    }
    EXPECT_THAT(takeHeard(), IsEmpty());
    EXPECT_GT(at("A").get<Listener>()->stays, 40);
    at("Carrier").setLocalScale(0.01f);
    runSeconds(0.05);
    EXPECT_THAT(takeHeard(), ElementsAre("A-B", "B-A"));
}

TEST_F(Overlaps, EndWithTheColliderAndBeginAnew) {
    openScene(R"(
  - A: {Listener: {}, CircleCollider: {trigger: true}}
  - B: {BoxCollider: [{}, {size: [0.05, 0.05], offset: [0.45, 0.45], trigger: true}], Listener: {}}
)");
    runSeconds(0.1);
    Ref<Object> b = findObject("B");
    takeHeard();
    b->setOn(false);
    EXPECT_THAT(takeHeard(), ElementsAre("A-B"));  // the hidden one hears nothing
    b->setOn(true);
    runSeconds(0.05);
    EXPECT_THAT(takeHeard(), ElementsAre("A+B", "B+A"));
    b->get<BoxCollider>()->setOn(false);
    EXPECT_THAT(takeHeard(), ElementsAre("A-B", "B-A"));
    b->get<BoxCollider>()->setOn(true);
    runSeconds(0.05);
    takeHeard();
    destroy(b);
    EXPECT_THAT(at("A").get<CircleCollider>()->touching(), IsEmpty());
    runSeconds(0.05);
    EXPECT_THAT(takeHeard(), ElementsAre("A-B"));
}

TEST_F(Overlaps, BothSidesHearAPairAndLaterOnesAreDropped) {
    openScene(R"(
  - Hook: {CircleCollider: {trigger: true}, Listener: {hides: true}}
  - Fish1: {CircleCollider: {trigger: true}, Listener: {}, at: [0.6, 0]}
  - Fish2: {CircleCollider: {trigger: true}, Listener: {}, at: [-0.6, 0]}
)");
    runSeconds(0.1);
    EXPECT_THAT(takeHeard(), ElementsAre("Hook+Fish1", "Fish1+Hook", "Fish1-Hook"));
}

TEST_F(Overlaps, GoToTheColliderAndItsBody) {
    openScene(R"(
  - Ship:
      Body: {type: kinematic}
      Listener: {}
      children:
        - Nose: {BoxCollider: {trigger: true}, Listener: {}}
        - Tail: {BoxCollider: {}, Listener: {}}
  - Mine: {BoxCollider: {}, layer: 8}
)");
    runSeconds(0.05);
    EXPECT_THAT(takeHeard(), ElementsAre("Nose+Mine", "Ship+Mine"));
    setLayersMeet(0, 8, false);
    runSeconds(0.05);
    EXPECT_THAT(takeHeard(), ElementsAre("Nose-Mine", "Ship-Mine"));
    setLayersMeet(0, 8, true);
    at("Nose").setParent(nullptr);  // leaves the body
    runSeconds(0.05);
    EXPECT_THAT(takeHeard(), ElementsAre("Nose+Tail", "Tail+Nose", "Ship+Nose", "Nose+Mine"));
}

TEST_F(Overlaps, MeetOnCanvasesToo) {
    openScene(R"(
  - Canvas:
      rect: [1920, 1080]
      children:
        - Basket: {rect: [200, 100], BoxCollider: {trigger: true}, Listener: {}}
        - Fruit: {rect: [80, 80], CircleCollider: {}, at: [0, 300]}
  - Sprite: {BoxCollider: {}, Listener: {}}
)");
    runSeconds(0.05);
    Rectangle& fruit = *at("Canvas/Fruit").rectangle();
    fruit.setAnchoredPosition({0, 91});
    runSeconds(0.05);
    EXPECT_THAT(takeHeard(), IsEmpty());
    fruit.setAnchoredPosition({0, 89});
    runSeconds(0.05);
    EXPECT_THAT(takeHeard(), ElementsAre("Basket+Fruit"));
}
