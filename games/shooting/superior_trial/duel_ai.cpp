// What the computer's duellist thinks. Every shot also pushes it the other way, so where it shoots is at the
// same time how it moves.
#include "engine/physics/search.h"
#include "games/kit/random_place.h"
#include "games/shooting/superior_trial/duel.h"

namespace shooting::superior_trial {
namespace {
// Of 100 turns.
constexpr int easySkips = 11, easyAims = 41, mediumAims = 16;
// How far ahead a bullet's path is followed.
constexpr float pathLength = 50;

// Axis 0 is x and 1 is y.
float wallAt(const char* name, int axis) { return findObject(name)->position()[axis]; }
}  // namespace

// Only picks a direction and starts the animation; the bullet leaves in Shoot(), which uses the
// direction stored here.
void SuperiorTrialPlayerEnemy::PrepareToShoot() {
    const Vec2 muzzle = flat(firePoint->position()), goal = flat(player->object().position());
    const int chance = randomInt(0, 100);
    Vec2 target{0};
    if (difficulty == "Easy") {
        // On Easy a draw of 5 skips the turn, 30 shoots at random and 70 aims near the child. A
        // skipped turn costs the whole wait, because physicsStep() has already set the cooldown to
        // zero.
        if (chance < easySkips) return;
        target = chance < easyAims ? randomWithin(randomShotVector)
                                   : goal + randomWithin(Vec2(easyAccurateShotOffset));
    } else if (difficulty == "Medium") {
        // An open zone out of reach replaces either choice, the random one too.
        target = GoToPowerUpZone(chance < mediumAims ? randomWithin(randomShotVector)
                                                     : goal + randomWithin(Vec2(mediumAccurateShotOffset)));
    } else if (difficulty == "Hard") {
        target = GoToPowerUpZone(goal);
    }
    // A bullet about to hit matters more than child or zone, so its place overrides the target.
    if (Ref<SuperiorTrialPlayerBullet> bullet = GetClosestIncomingBullet(destroyIncomingBulletDistance))
        target = flat(bullet->object().position());
    Vec2 direction = target - muzzle;
    // Easy doesn't shoot the bullet down but fires across its path, so that the recoil carries it
    // aside.
    if (difficulty == "Easy")
        if (Ref<SuperiorTrialPlayerBullet> bullet = GetClosestIncomingBullet(dodgeIncomingBulletDistance))
            direction = FindPerpendicularDirection(muzzle - flat(bullet->object().position()));
    face(direction);
    shootingDirection = direction;
    // The flag is only read here; Shoot() clears it when it sets the cooldown.
    animator->trigger(hasToRefreshCooldown ? "RefreshedShoot" : "Shoot");
}

// A shot at the mirrored place pushes it into the open zone.
Vec2 SuperiorTrialPlayerEnemy::GoToPowerUpZone(Vec2 targetPoint) {
    if (!powerUpZone->get<SuperiorTrialPlayerPowerUpManager>()->powerUpIsOn) return targetPoint;
    const Bounds zone = powerUpZone->bounds(), mine = boxCollider2D->bounds();
    // A gap along one axis is enough to be apart; boxes that just touch are not.
    const bool apart = zone.min.x > mine.max.x || zone.max.x < mine.min.x || zone.min.y > mine.max.y ||
                       zone.max.y < mine.min.y;
    if (!apart) return targetPoint;
    const Vec2 place = flat(object().position());
    // From (2, 1) with the zone at (5, 3) the target is (-1, -1), and the recoil pushes by the
    // opposite way, towards (5, 3).
    if (difficulty == "Medium") return 2.0f * place - flat(powerUpZone->object().position());
    if (difficulty != "Hard") return targetPoint;
    hasToRefreshCooldown = true;
    // Hard heads for the nearest point of the zone instead of its middle. From (2, 1), with the
    // zone from (4, 0) to (6, 2), that is (4, 1) and the target is (0, 1).
    return 2.0f * place - glm::clamp(place, flat(zone.min), flat(zone.max));
}

bool SuperiorTrialPlayerEnemy::threatens(const SuperiorTrialPlayerBullet& bullet, float maxDistance) const {
    const Vec3 from = bullet.object().position();
    if (glm::distance(from, object().position()) >= maxDistance) return false;
    uint32_t layers = 0;
    // One bit for each layer: layers 3 and 8 give 8 + 256 = 264.
    for (int layer : enemyLayer) layers |= 1u << layer;
    const auto hit =
        castRay(flat(from), normalized(bullet.get<Body>()->velocity), pathLength, {.layers = layers});
    // It counts as a threat only if the ray meets this very duellist; something else hit on those
    // layers screens it.
    return hit && &hit->object() == &object();
}

Ref<SuperiorTrialPlayerBullet> SuperiorTrialPlayerEnemy::GetClosestIncomingBullet(float maxDistance) {
    // Bullets can go without leaving this list, for instance through Destroy(), so they are
    // dropped before anything below reads their position.
    std::erase_if(playerBullets, [](const auto& bullet) { return !bullet || bullet->doomed(); });
    if (playerBullets.empty()) return {};
    auto distance = [this](const SuperiorTrialPlayerBullet& bullet) {
        return glm::distance(bullet.object().position(), object().position());
    };
    Ref<SuperiorTrialPlayerBullet> closest = playerBullets[0];
    for (const Ref<SuperiorTrialPlayerBullet>& bullet : playerBullets)
        if (threatens(*bullet, maxDistance) && distance(*bullet) < distance(*closest)) closest = bullet;
    if (!threatens(*closest, maxDistance)) return {};
    // On Hard a threat also brings the next shot forward, through the cooldown set in Shoot().
    if (difficulty == "Hard") hasToRefreshCooldown = true;
    return closest;
}

// Out of a bullet's way, and off the walls.
Vec2 SuperiorTrialPlayerEnemy::FindPerpendicularDirection(Vec2 baseVector) const {
    const Vec2 place = flat(object().position());
    // Points towards a wall that is near, and is zero when none is, because the place itself then
    // comes back.
    const Vec2 off = CheckIfNearWalls(place) - place;
    // For (2, 4) this gives (-2, 1), at a right angle since -4 + 4 = 0. An x of zero can't be
    // divided by and gets its own answer.
    const Vec2 way = baseVector.x == 0 ? Vec2(-1, 0) : Vec2(-baseVector.y / baseVector.x, 1);
    // Near the bottom, (-2, 1) becomes (2, -1): a shot downwards whose recoil lifts it off the
    // wall.
    return off.x < 0 || off.y < 0 ? -way : way;
}

Vec2 SuperiorTrialPlayerEnemy::CheckIfNearWalls(Vec2 targetPoint) const {
    const auto events = findObject("RandomEventsGenerator")->get<SuperiorTrialPlayerRandomEvents>();
    // While walls teleport or bounce, there is no need to keep away from them.
    if (events->CanTeleport || events->IsBouncy) return targetPoint;
    const Vec2 place = flat(object().position());
    auto near = [&](const char* wall, int axis) {
        return std::abs(wallAt(wall, axis) - place[axis]) <= minimumDistanceFromWalls;
    };
    Vec2 point = place;
    // The point is moved into the wall on purpose, since a shot that way pushes the shooter off
    // it.
    if (near("TopCollider", 1)) point.y = place.y + 1;
    if (near("BottomCollider", 1)) point.y -= 1;
    if (near("LeftCollider", 0)) point.x = place.x - 1;
    if (near("RightCollider", 0)) point.x += 1;
    return same(point, place) ? targetPoint : point;
}

}  // namespace shooting::superior_trial
