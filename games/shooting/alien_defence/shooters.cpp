/*
 * Moves and fires the guns, bullets, grenade and coins of a battle. The player and the helper
 * choose a target in their own way, then both go through aimAt() and fire(), which keeps the rate
 * and sends out a fan of pooled bullets. Upgrade levels are read when the player, the helper and
 * the grenade are created, and pick from the tables below. Hits, effects and collected coins are
 * told to AD_EventManager, which other code listens to. Bullets, grenade and coins end by being
 * turned off, and the grenade and the coins set themselves up again in enabled().
 */
#include "games/shooting/alien_defence/shooters.h"

#include "engine/base/heading.h"
#include "engine/physics/body.h"
#include "engine/physics/events.h"
#include "engine/physics/search.h"
#include "games/kit/in_world.h"
#include "games/kit/name_has.h"
#include "games/shooting/alien_defence/alien_defence.h"

namespace shooting::alien_defence {

namespace {
constexpr float attackTime = 0.25f;  // seconds that an arm moves for each shot
constexpr int strongerRocket = 200;
constexpr float pickUpRadius = 0.55f;
constexpr int coinLayer = 14;
constexpr float coinTime = 5, coinBlinks = 1.5f;  // seconds that it lies there; the last of them it blinks
constexpr float fromEdge = 0.5f;                  // where it turns back into sight
constexpr float longestThrow = 4;                 // seconds, or a grenade at rest would block the next one
constexpr float throwSpin = -0.2f;

// By upgrade level: what is taken from the seconds between shots, and how many bullets fly at once.
constexpr float playerFaster[] = {0, 0.05f, 0.1f, 0.1f, 0.15f, 0.15f, 0.15f};
constexpr int playerBullets[] = {0, 0, 0, 2, 2, 3, 3};
constexpr float helperFaster[] = {0, 0.05f, 0.1f, 0.1f, 0.15f, 0.2f, 0.2f};
constexpr int helperBullets[] = {0, 0, 0, 2, 2, 2, 2};
constexpr int grenadeBounces[] = {0, 0, 2, 0, 0, 3, 4};  // 0: its own

AD_EventManager& events() { return AD_EventManager::Instance(); }
bool fights() { return AD_GameController::Instance->running(); }
}  // namespace

// ---- All who shoot

void AD_Shootable::started() { bulletsPool = Pool(bullet, makeObject(object().name + " bullet pool")); }

void AD_Shootable::aimAt(Vec2 point) const {
    const Vec2 way = point - flat(armTransform->position());
    armTransform->setAngles({0, 0, angleOf(way)});
}

void AD_Shootable::CheckBulletsList(float angle) {
    bulletsPool.take(spawnBulletPoint->position(), turnFromAngles({0, 0, angle}));
}

// An odd number sends one bullet straight and pairs around it; an even number has none in the
// middle, so its pairs sit half a step closer. With an offset of 10 degrees, three fly at 0, 10
// and -10, four at 5, -5, 15 and -15.
void AD_Shootable::Shoot() {
    const float straight = spawnBulletPoint->angles().z;
    const bool odd = bulletNumberPerShoot % 2 == 1;
    if (odd) CheckBulletsList(straight);
    for (int pair = 1; pair <= bulletNumberPerShoot / 2; pair++)
        for (float side : {1.0f, -1.0f})
            CheckBulletsList(straight + side * (float(pair) - (odd ? 0 : 0.5f)) * bulletAngleOffset);
}

// May be called every frame: too early, it returns false and changes nothing. The next shot is
// counted from now, so time spent not shooting is not made up for with a burst.
bool AD_Shootable::fire(AD_SoundManager::Group sound) {
    if (gameTime() < nextFire) return false;
    nextFire = gameTime() + fireRate;
    Shoot();
    armAnim->set("Attack", 1);
    play(sound);
    cancelTimers("StopAnim");
    after(attackTime, [this] { StopAnim(); });
    return true;
}

void AD_Shootable::StopAnim() {
    // The timer may run out after Disappear() has hidden the shooter.
    if (object().shown()) armAnim->set("Attack", 0);
}

// One that is already hidden, such as a helper not yet unlocked, leaves no puff when the level is
// lost.
void AD_Shootable::Disappear() {
    if (!object().shown()) return;
    events().OnSpawnEffect(AD_Events::HUMAN_BULLET_COLLIDE, flat(object().position()));
    object().setOn(false);
}

// ---- What they shoot

void AD_Bullet::created() { originalPos = object().localPosition(); }

void AD_Bullet::IncreaseDamage() {
    // Set, not added, so a second call still leaves 200. The other types keep their bonus.
    if (bulletType == Bulletype::HUMAN_ROCKET) bonus = strongerRocket;
}

// The way is the bullet's own right, so the turn it was given at the muzzle is its whole course.
void AD_Bullet::frame() { object().move(object().right() * speed * frameTime()); }

void AD_Bullet::overlapEnter(const Overlap& overlap) {
    // A bullet that has ended may still be told of an overlap. Those with its own name are passed
    // over, so that bullets of one fan, which start at the same point, don't end each other.
    if (!object().on() || overlap.other.name == object().name) return;
    const Vec2 place = flat(object().position());
    switch (bulletType) {
        case Bulletype::HUMAN_BULLET:
            events().OnSpawnEffect(AD_Events::HUMAN_BULLET_COLLIDE, place);
            play(&AD_SoundManager::impactAS);
            return end();
        case Bulletype::HUMAN_ROCKET:
            // No effect is asked for here, since end() shows the explosion of this type itself.
            play(&AD_SoundManager::explosionAS);
            return end();
        case Bulletype::ENEMY_BULLET:
        case Bulletype::ENEMY_ROCKET:
            break;
    }
    const bool isRocket = bulletType == Bulletype::ENEMY_ROCKET;
    const bool onWall = nameHas(overlap.other, "HumanWall");
    // Enemy shots stop at the wall and at human bullets, and fly through whatever else they touch.
    if (!onWall && !nameHas(overlap.other, "HumanBullet")) return;
    events().OnSpawnEffect(isRocket ? AD_Events::EXPLODE : AD_Events::ENEMY_BULLET_COLLIDE, place);
    play(isRocket ? &AD_SoundManager::explosionAS : &AD_SoundManager::impactAS);
    end();
    // One shot hurts the wall once: end() has turned it off by now, and overlapEnter() ignores a
    // bullet that is off.
    if (onWall) events().OnHumanWallIsAttack(damage);
}

// A rocket goes back to where the next rain starts it.
void AD_Bullet::end() {
    if (!object().on()) return;
    // Read before the rocket is put back, or the explosion would show at its starting place.
    const Vec2 place = flat(object().position());
    object().setOn(false);
    if (bulletType != Bulletype::HUMAN_ROCKET) return;
    object().setLocalPosition(originalPos);
    events().OnSpawnEffect(AD_Events::EXPLODE, place);
}

// ---- The child's gun

void AD_Player::created() {
    CheckUpgrade();
    events().OnLoseLevel.add(*this, [this] { Disappear(); });
}

void AD_Player::CheckUpgrade() {
    const int level = upgradeLevel(AD_Constants::PLAYER_UPGRADE);
    // Taken off the field itself, so it may run once for each gun: 0.5 seconds become 0.35 at
    // level 4.
    fireRate -= playerFaster[level];
    // A 0 in the table keeps the object's own number; level 3 makes it two and level 5 three.
    if (playerBullets[level]) bulletNumberPerShoot = playerBullets[level];
}

// frame() hides the crosshair when the finger lifts, but doesn't run for a gun that is off, so it
// is hidden here too.
void AD_Player::disabled() { crosshairSpr->setOn(false); }

void AD_Player::frame() {
    const bool shoots = input.pointer.held && fights();
    crosshairSpr->setOn(shoots);
    if (!shoots) return;
    const Vec2 point = pointerInWorld();
    crosshairSpr->setPosition(point);
    aimAt(point);
    fire(&AD_SoundManager::humanShoot);
    // Runs in every frame that the finger is held, also when fire() is still waiting for its time.
    collect(point);
}

void AD_Player::collect(Vec2 point) {
    // layers is a bit mask: 1u << 14 lets through layer 14 alone.
    for (const Ref<Collider>& found : collidersInCircle(point, pickUpRadius, {.layers = 1u << coinLayer}))
        if (Ref<AD_SingleCoin> coin = found->object().get<AD_SingleCoin>(); coin && !coin->isMoving) {
            coin->PrepareToMove();
            // One coin a call; those already on their way are skipped, so the next frame takes the
            // next one.
            return play(&AD_SoundManager::coinAS);
        }
}

// ---- The helper

void AD_Helper::created() {
    CheckUpgrade();
    // Kept in the order of arrival, as frame() aims at the front one. Erasing keeps that order,
    // and an enemy that isn't in the list is passed over.
    events().OnHelperDetectEnemy.add(*this, [this](Object& enemy) { enemiesInVision.emplace_back(enemy); });
    events().OnEnemyDisappearAwayHelperVision.add(*this, [this](Object& enemy) {
        auto gone = std::ranges::find(enemiesInVision, &enemy, [](auto& one) { return one.get(); });
        if (gone != enemiesInVision.end()) enemiesInVision.erase(gone);
    });
    events().OnLoseLevel.add(*this, [this] { Disappear(); });
}

void AD_Helper::CheckUpgrade() {
    const int level = upgradeLevel(AD_Constants::HELPER_UPGRADE);
    fireRate -= helperFaster[level];
    if (helperBullets[level]) bulletNumberPerShoot = helperBullets[level];
}

void AD_Helper::frame() {
    if (enemiesInVision.empty() || !fights()) return;
    aimAt(flat(enemiesInVision.front()->position()));
    fire(&AD_SoundManager::humanShoot);
}

// ---- The grenade

void AD_Grenada::created() {
    originalPos = object().position();
    const int bounces = grenadeBounces[upgradeLevel(AD_Constants::GRENADE_UPGRADE)];
    if (bounces) bounceNumber = bounces;
}

// The same object is thrown again and again, so its place and its bounces have to start afresh.
void AD_Grenada::enabled() {
    object().setPosition(originalPos);
    currentBounce = 0;
    get<Body>()->addImpulse({horizontalForce, verticalForce});
    get<Body>()->addTurnImpulse(throwSpin);
    restless();
}

Routine AD_Grenada::restless() {
    co_await seconds(longestThrow);
    burst();
}

void AD_Grenada::contactEnter(const Contact& contact) {
    // The count goes up for the ground alone. With a bounceNumber of 2, the first touch makes it 1
    // and the second bursts it.
    if (nameHas(contact.other, "Ground") && ++currentBounce >= bounceNumber) burst();
}

void AD_Grenada::overlapEnter(const Overlap& overlap) {
    // Bullets of both sides pass by; touching anything else sets it off.
    if (!nameHas(overlap.other, "HumanBullet") && !nameHas(overlap.other, "EnemyBullet")) burst();
}

void AD_Grenada::burst() {
    // Time, ground, an overlap and leaving the view all lead here, and whichever comes first turns
    // it off, so there is one explosion.
    if (!object().on()) return;
    events().OnSpawnEffect(AD_Events::EXPLODE, flat(object().position()));
    play(&AD_SoundManager::explosionAS);
    object().setOn(false);
}

// ---- Coins

void AD_SingleCoin::enabled() {
    isMoving = false;
    const float up = randomFloat(4, 7), aside = randomFloat(0.75f, 2);
    // The side is drawn apart from the speed, so a coin moves at least 0.75 to the left or right
    // and never straight up.
    get<Body>()->velocity = {randomFloat() > 0.5f ? -aside : aside, up};
    waitForFinger();
}

Routine AD_SingleCoin::waitForFinger() {
    co_await seconds(coinTime - coinBlinks);
    // After 3.5 seconds at rest, six loops of 0.25 seconds fill the last 1.5. isMoving is asked
    // anew after each wait: a coin turned off on its way would never reach OnGetCoin().
    if (!isMoving) scaleTo(object(), 0.6f, coinBlinks / 6).loop(6, true);
    co_await seconds(coinBlinks);
    if (!isMoving) object().setOn(false);
}

void AD_SingleCoin::PrepareToMove() {
    if (isMoving) return;
    isMoving = true;
    startPos = flat(object().position());
    timeStartMove = gameTime();
    // From here frame() sets the position, and the body would pull against it.
    get<Body>()->setOn(false);
}

void AD_SingleCoin::frame() {
    if (!isMoving) {
        const float x = object().position().x, edge = mainCamera()->halfSize().x - fromEdge;
        // Turned only while it is heading outward. With an edge at 8.5, a coin at 8.6 and speed 1
        // gets -1; in the next frame it may still be outside, but the product is negative and it
        // is left to come back.
        if (float& speed = get<Body>()->velocity.x; std::abs(x) > edge && x * speed > 0) speed = -speed;
        return;
    }
    const float part = float(gameTime() - timeStartMove) / timeToMove;
    // Held at 1, so a long frame can't carry the coin past the counter. It counts on arrival, not
    // when it is picked up.
    object().setPosition(mix(startPos, AD_GameController::Instance->PointPullCoin(), std::min(part, 1.0f)));
    if (part < 1) return;
    object().setOn(false);
    events().OnGetCoin();
}

}  // namespace shooting::alien_defence
