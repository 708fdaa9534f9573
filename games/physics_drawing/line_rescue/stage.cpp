#include "games/physics_drawing/line_rescue/stage.h"

#include "games/physics_drawing/ground.h"

namespace physics_drawing::line_rescue {
namespace {
constexpr int levelsInPlace = 8;
constexpr float scowlDepth = 0.45f;
}  // namespace

void LineRescueLevel::lay(const Level& level, int number) {
    backdrop->picture = places[number / levelsInPlace % places.size()];
    levelQuestion = level.question;
    layGround(level.pits, groundHeight, [&](const Pit* pit, Vec2 at, Vec2 size) {
        putThing({!pit ? Kind::paper : pit->wet ? Kind::water : Kind::thorns, at, size});
    });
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
    if (made->get<BoxCollider>()) {
        sizeBlock(*made, one.size);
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
