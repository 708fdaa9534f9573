#include "games/physics_drawing/line_rescue/stage.h"

#include "engine/physics/collider.h"

namespace physics_drawing::line_rescue {
namespace {
constexpr int levelsInPlace = 8;
constexpr float groundEnds = 26, groundDepth = 8;  // out of sight on any screen
constexpr float pitDepth = 0.75f;
constexpr float scowlDepth = 0.45f;
}  // namespace

void LineRescueLevel::lay(const Level& level, int number) {
    backdrop->picture = places[number / levelsInPlace % places.size()];
    levelQuestion = level.question;
    putGround(level.pits);
    if (level.zone) putZone(*level.zone);
    for (const Thing& one : level.things) putThing(one);
    putHero(level.hero);
    hintObj->points.clear();
    for (Vec2 point : level.solution) hintObj->points.push_back(deep(point));
    DeactivePhysicObject();
}

Ref<Object> LineRescueLevel::put(const Ref<Object>& source, Vec2 place) {
    return copy(source, deep(place), Quat(1, 0, 0, 0), Ref<Object>(object()));
}

void LineRescueLevel::putHero(const Hero& one) {
    Ref<Object> made = put(hero, one.at);
    mainPlayer = made->get<LineRescuePlayer>();
    mainPlayer->playerSpr->picture = one.goat ? goat : boy;
    mainPlayer->canWalk = one.walk != Vec2(0);
    mainPlayer->walkSpeed = one.walk;
    if (mainPlayer->canWalk) {
        made->get<CapsuleCollider>()->friction = 0;
        mainPlayer->playerSpr->flipX = one.walk.x < 0;
    }
    made->find("Thread")->setOn(one.hangs);
    physicObject.push_back(made);
}

void LineRescueLevel::putThing(const Thing& one) {
    Ref<Object> made = put(blocks[size_t(one.kind)], one.at);
    made->setAngles({0, 0, one.turn});
    if (Ref<BoxCollider> box = made->get<BoxCollider>()) {
        box->size = made->get<Sprite>()->size = one.size;
        Object& edge = *made->find("Edge");
        edge.setLocalPosition(edge.localPosition() + Vec3(0, one.size.y / 2, 0));
        edge.get<Sprite>()->size.x = one.size.x;
        if (Ref<Object> scowl = made->find("Scowl"))
            scowl->setLocalPosition({0, one.size.y / 2 - scowlDepth, 0});
    }
    if (made->get<Body>()) physicObject.push_back(made);
    if (Ref<LineRescueShooting> flies = made->get<LineRescueShooting>()) {
        flies->mVelocity = one.push;
        made->setLocalScale({one.push.x < 0 ? -1 : 1, 1, 1});
    }
    if (Ref<LineRescueAddForcing> thrown = made->get<LineRescueAddForcing>(); thrown && one.push != Vec2(0)) {
        thrown->mForce = one.push;
        forceObject.push_back(made);
    }
    if (Ref<Object> spawner = made->find("Spawner")) spawnItemList.push_back(spawner);
}

void LineRescueLevel::putGround(const std::vector<Pit>& pits) {
    float from = -groundEnds;
    auto fill = [&](Kind kind, float to, float height) {
        putThing({kind, {(from + to) / 2, height - groundDepth / 2}, {to - from, groundDepth}});
        from = to;
    };
    for (const Pit& pit : pits) {
        fill(Kind::paper, pit.at - pit.width / 2, groundHeight);
        fill(pit.wet ? Kind::water : Kind::thorns, pit.at + pit.width / 2, groundHeight - pitDepth);
    }
    fill(Kind::paper, groundEnds, groundHeight);
}

// A line may be drawn through it.
void LineRescueLevel::putZone(const Zone& one) {
    Ref<Object> made = put(one.home ? home : camp, one.at);
    made->get<BoxCollider>()->size = one.size;
    made->getBelow<Sprite>()->size = one.size;
    failTrigger = made->get<LineRescueFailTrigger>();
    colliderObject.push_back(made);
}

void LineRescueLevel::DeactivePhysicObject() {
    for (Ref<Object>& one : physicObject) one->get<Body>()->type = BodyType::fixed;
    for (Ref<Object>& one : colliderObject) one->get<Collider>()->setOn(false);
}

void LineRescueLevel::ActivePhysicObject() {
    playOnce(snap);
    for (Ref<Object>& one : physicObject) one->get<Body>()->type = BodyType::dynamic;
    for (Ref<Object>& one : colliderObject) one->get<Collider>()->setOn(true);
    for (Ref<Object>& one : forceObject) one->get<LineRescueAddForcing>()->AddForce();
    for (Ref<Object>& one : spawnItemList) one->setOn(true);
    mainPlayer->object().find("Thread")->setOn(false);
    mainPlayer->AddForce();
    if (mainPlayer->canWalk) mainPlayer->Walk();
}

}  // namespace physics_drawing::line_rescue
