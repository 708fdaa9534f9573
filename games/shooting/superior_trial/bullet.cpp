/*
 * Decides what a missile does to whatever it meets. An overlap reaches HandleCollision() unless
 * the missile is spent; a bullet there pushes duellists nearby and then bounces, passes through or
 * hits. A hit deals damage, may set off another missile, and ends with the bullet destroyed. Foam
 * stands apart: it hurts by a timer for as long as its target stays inside.
 */
#include "games/shooting/superior_trial/bullet.h"

#include "engine/base/heading.h"
#include "engine/physics/events.h"
#include "engine/physics/search.h"
#include "games/kit/name_has.h"
#include "games/shooting/superior_trial/duellist.h"
#include "games/shooting/superior_trial/events.h"

namespace shooting::superior_trial {
namespace {
constexpr float effectTime = 1;  // seconds
constexpr Color anyonesColor{1, 1, 1};
constexpr float strongSize = 1.5f;

// Names are compared whole, so foam passes only under the name that a copy bears.
bool passes(const Object& other) {
    return other.name == "PowerUpManager" || other.name == "PlazmaBall(Clone)";
}
}  // namespace

// ---- All missiles

void Missile::overlapEnter(const Overlap& overlap) {
    // After a hit, further overlaps are dropped, so one missile can't hurt twice.
    if (!spent) HandleCollision(overlap.other);
}

void Missile::pushAround(const Object& other) const {
    if (other.tag == object().tag && other.tag != borderTag) return;
    const Vec2 place = flat(object().position());
    // KnockBack() normalizes the way, so the push is equally strong anywhere within the radius.
    for (const Ref<Collider>& near : collidersInCircle(place, blastRadius))
        if (Ref<Duellist> duellist = near->object().get<Duellist>())
            duellist->KnockBack(flat(near->object().position()) - place, blastForce);
}

// Two missiles that meet both burst, whichever is told first.
void Missile::hit(Object& other) {
    // Set before the other missile is told: its own hit() then finds this one spent and doesn't
    // call back, which would otherwise go round without end.
    spent = true;
    if (Ref<Duellist> duellist = other.get<Duellist>()) duellist->TakeDamage(damage);
    if (Ref<Missile> missile = other.get<Missile>(); missile && !missile->spent)
        missile->HandleCollision(object());
}

void Missile::burst() {
    if (explosion)
        destroyAfter(copyInLevel(explosion, flat(object().position()), object().turn()), effectTime);
}

// Bursts without damage or push, so it can clear the level without changing anyone's health.
void Missile::Destroy() {
    spent = true;
    burst();
    destroy(object());
}

// ---- Bullets

void SuperiorTrialPlayerBullet::fly(Vec2 direction, float speed) {
    const float angle = angleOf(direction);
    // Beyond 90 degrees, say at 135, the picture would lie on its head, so y is mirrored. At
    // exactly 90 or 180 the turn and scale stay as they were.
    if (std::abs(angle) != 90 && std::abs(angle) != 180) {
        object().setAngles({0, 0, angle});
        object().setLocalScale({-1, std::abs(angle) > 90 ? -1 : 1, 1});
    }
    get<Body>()->velocity = direction * speed;
}

void SuperiorTrialPlayerBullet::setColor(Color color) {
    for (const Ref<Sprite>& sprite : object().getAllBelow<Sprite>(true))
        if (sprite->object().name == "Tinted") sprite->color = color;
}

void SuperiorTrialPlayerBullet::swell() {
    const Ref<Object> ball = object().find("Ball");
    // Only the child object grows, because fly() sets the scale of the bullet itself and would
    // undo it there.
    ball->setLocalScale(ball->localScale() * strongSize);
}

void SuperiorTrialPlayerBullet::beAnyones() {
    object().tag = anyonesTag;
    setColor(anyonesColor);
}

void SuperiorTrialPlayerBullet::HandleCollision(Object& other) {
    if (passes(other)) return;
    if (settings().in(level::selection)) {
        if (other.tag != borderTag) return;
        return Destroy();
    }
    // A bullet from ShootCallback() has this already in a duel; others look it up once they first
    // collide.
    if (!randomEvents) randomEvents = findOne<SuperiorTrialPlayerRandomEvents>();
    const bool bouncy = randomEvents && randomEvents->IsBouncy;
    const bool atEdge = nameHas(other, "TeleportWall"), inStream = nameHas(other, "PushWalls");
    // While bullets bounce, only meeting a duellist pushes. Things without a tag don't cause a
    // push either.
    if ((!bouncy || other.get<Duellist>()) && !atEdge && !inStream && !other.tag.empty()) pushAround(other);

    // Returns before hit(), so the bullet lives on. A velocity of (3, 2) becomes (3, -2) at the
    // top and (-3, 2) at the right.
    if (other.tag == borderTag && bouncy) {
        beAnyones();
        if (other.name == "TopCollider" || other.name == "BottomCollider") BounceBullet(1, {1, -1});
        else if (other.name == "RightCollider" || other.name == "LeftCollider") BounceBullet(-1, {-1, 1});
        return;
    }
    const bool solid = !inStream && !nameHas(other, "RandomExplosion") && !nameHas(other, "PreExplosion");
    // The same tag lets a bullet through, except the one of anyone's bullets: two of those do hit
    // each other.
    if ((other.tag == object().tag || !solid) && other.tag != anyonesTag) return;
    hit(other);
    if (other.tag == pieceTag) destroy(other);
    // At a teleport wall the bullet goes without an explosion.
    if (!atEdge) burst();
    if (!settings().in(level::tutorial)) RemoveFromPlayerList();
    destroy(object());
}

void SuperiorTrialPlayerBullet::BounceBullet(float xScaleModifier, Vec2 speedModifier) {
    Object& self = object();
    self.setLocalScale(self.localScale() * Vec3(xScaleModifier, 1, 1));
    self.setAngles({0, 0, -self.angles().z});
    get<Body>()->velocity *= speedModifier;
}

void SuperiorTrialPlayerBullet::RemoveFromPlayerList() {
    if (Ref<SuperiorTrialPlayerEnemy> enemy = findOne<SuperiorTrialPlayerEnemy>())
        std::erase(enemy->playerBullets, Ref<SuperiorTrialPlayerBullet>(*this));
}

// ---- Foam

void SuperiorTrialPlayerPlazmaBallDamage::frame() {
    // Time grows only while the target is inside and is kept when it leaves. With a cooldown of
    // 0.5, two stays of 0.3 seconds add up to a bite in the second.
    if (isEnemy) time += frameTime();
}

void SuperiorTrialPlayerPlazmaBallDamage::overlapStay(const Overlap& overlap) {
    if (overlap.other.tag != otherTag) return;
    isEnemy = true;
    if (time <= cooldown) return;
    if (Ref<SuperiorTrialPlayerEnemy> enemy = overlap.other.get<SuperiorTrialPlayerEnemy>())
        enemy->TakeDamage(damage);
    time = 0;
}

void SuperiorTrialPlayerPlazmaBallDamage::overlapExit(const Overlap& overlap) {
    if (overlap.other.tag == otherTag) isEnemy = false;
}

}  // namespace shooting::superior_trial
