// Handlers do whatever they like to the things they hear of, at random, for a long time.
#include <gmock/gmock.h>

#include "engine/base/random.h"
#include "engine/physics/body.h"
#include "engine/physics/body3d.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "engine/physics/joints.h"
#include "engine/physics/search3d.h"
#include "engine/world/test_world.h"

namespace {
class Meddler : public Component {
public:
    static inline int alive = 0;
    static inline double trace = 0;  // of all that happened

    void created() override { alive++; }
    void destroyed() override { alive--; }
    void overlapEnter(const Overlap& hit) override { meddle(hit.other); }
    void overlapExit(const Overlap& hit) override { meddle(hit.other); }
    void contactEnter(const Contact& hit) override { meddle(hit.other); }
    void contactStay(const Contact& hit) override { trace += hit.impulse; }
    void contactExit(const Contact& hit) override { meddle(hit.other); }
    void disabled() override {
        if (randomInt(0, 20) == 0) meddle(object());  // in the middle of being hidden or destroyed
    }

    void meddle(Object& other) {
        trace += object().position().x;
        Object& target = randomInt(0, 2) ? object() : other;
        Ref<Body> body = target.get<Body>();
        Ref<Body3D> body3D = target.get<Body3D>();
        Ref<AnyCollider> collider = target.get<AnyCollider>();
        if (!collider) return;  // a wall
        switch (randomInt(0, 16)) {
            case 0:
                destroy(Ref<Object>(target));
                break;
            case 1:
                if (alive > 5) destroyNow(Ref<Object>(target));
                break;
            case 2:
            case 3:
                if (alive < 60) copy(Ref<Object>(target), Vec3(randomFloat(-8, 8), randomFloat(0, 8), 0));
                break;
            case 4:
                target.setOn(false);
                break;
            case 5:
                collider->trigger = !collider->trigger;
                break;
            case 6:
                collider->setOn(false);
                break;
            case 7:
                if (body) body->type = BodyType(randomInt(0, 3));
                if (body3D) body3D->type = BodyType(randomInt(0, 3));
                break;
            case 8:
                destroy(body ? Ref<Component>(body) : Ref<Component>(body3D));
                break;
            case 9:
                if (target.get<Collider3D>() && !body3D)
                    target.add<Body3D>().addImpulseAt({3, 8, 1}, other.position());
                if (target.get<Collider>() && !body)
                    target.add<Body>().addForceAt({150, 400}, flat(other.position()));
                break;
            case 10:
                if (!object().isBelow(target)) target.setParent(Ref<Object>(object()));
                break;
            case 11:
                target.add<SpringJoint>().to = object().get<Body>();
                break;
            case 12:
                for (auto& joint : target.getAll<Joint>()) destroy(Ref<Component>(joint));
                break;
            case 13:
                target.setLocalScale(randomFloat(0, 1.5f));
                break;
            case 14:
                if (body) body->setOn(!body->on());
                if (body3D) body3D->setOn(!body3D->on());
                break;
            case 15:
                trace += double(collidersInCircle(flat(other.position()), 2).size());
                trace += double(castSphere(other.position(), 1, {1, 0, 0}, 5).size());
                break;
        }
    }
    FIELDS()
};

void openPlayground() {
    openScene(R"(
  - Floor: {at: [0, -1], BoxCollider: {size: [20, 2]}}
  - LeftWall: {at: [-10, 5], BoxCollider: {size: [1, 20]}}
  - RightWall: {at: [10, 5], BoxCollider: {size: [1, 20]}}
  - Lid: {at: [0, 12], BoxCollider: {size: [20, 1]}}
  - Round: {template: true, Body: {}, CircleCollider: {bounce: 0.9}, Meddler: {}}
  - Square: {template: true, Body: {}, BoxCollider: {}, Meddler: {}}
  - Ghost: {template: true, Body: {type: kinematic, velocity: [0.5, 0.2]}, CapsuleCollider: {trigger: true, size: [1, 2]}, Meddler: {}}
  - Ground: {at: [0, -1, 0], BoxCollider3D: {size: [20, 2, 3]}}
  - Ball3D: {template: true, Body3D: {freezeZ: true}, SphereCollider3D: {bounce: 0.9}, Meddler: {}}
  - Cube3D: {template: true, Body3D: {freezeZ: true}, BoxCollider3D: {}, Meddler: {}}
  - Ghost3D: {template: true, Body3D: {type: kinematic, velocity: [0.5, 0.2, 0]}, CapsuleCollider3D: {trigger: true}, Meddler: {}}
  - MeddlerKeeper: {MeddlerKeeper: {kinds: [Round, Square, Ghost, Ball3D, Cube3D, Ghost3D]}}
)");
    seedRandom(7);
    Meddler::trace = 0;
}

// Brings things back into play that came to rest, fell out or were switched off.
class MeddlerKeeper : public Component {
public:
    std::vector<Ref<Object>> kinds;
    void frame() override {
        while (Meddler::alive < 30)
            copy(kinds[size_t(randomInt(0, int(kinds.size())))],
                 Vec3(randomFloat(-8, 8), randomFloat(0, 8), 0));
        std::vector<Ref<Meddler>> all = findAll<Meddler>(true);
        Object& object = all[size_t(randomInt(0, int(all.size())))]->object();
        object.setOn(true);
        object.setParent(nullptr);
        object.setPosition(Vec2(randomFloat(-8, 8), randomFloat(0, 8)));
        object.setLocalScale(1);
        object.get<AnyCollider>()->setOn(true);
        if (Ref<Body> body = object.get<Body>()) {
            body->setOn(true);
            body->velocity = {randomFloat(-20, 20), randomFloat(-20, 20)};
        }
        if (Ref<Body3D> body = object.get<Body3D>()) {
            body->setOn(true);
            body->velocity = {randomFloat(-20, 20), randomFloat(-20, 20), 0};
        }
    }
    FIELDS(kinds)
};
}  // namespace

TEST(Meddling, NeverHarmsTheWorldAndRepeatsExactly) {
    double traces[2];
    for (double& trace : traces) {
        openPlayground();
        for (int step = 0; step < 5000; step++) runFrame(0.02, false);
        trace = Meddler::trace;
    }
    EXPECT_NE(traces[0], 0);
    EXPECT_EQ(traces[0], traces[1]);
    endWorld();
    EXPECT_EQ(Meddler::alive, 0);
}
