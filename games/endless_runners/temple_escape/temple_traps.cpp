/*
 * Moves the traps and the fireball that chases the runner. Saws and flickering meshes run on
 * clocks of their own, thorns wait for the runner's harm() to call GoUp(), and the shooter watches
 * the runner's position to release its bullet. The fireball asks the game manager for one piece of
 * the path after the other and carries its distance over from each to the next.
 */
#include "games/endless_runners/temple_escape/temple_traps.h"

#include "games/endless_runners/temple_escape/temple_escape.h"
#include "games/kit/name_has.h"

namespace endless_runners::temple_escape {

namespace {
constexpr float thornHeight = 0.6f, thornTime = 0.1f;
constexpr float gearSpin = 300;  // degrees a second
constexpr float gearWay = 1;     // to each side, from where it stands at first
constexpr float muzzle = 0.7f;   // above its foot
constexpr float ballSpin = 60;   // degrees for each unit
constexpr float gapFrom = 1.5f;  // tiles from one piece to the next
constexpr float leap = 1.4f;     // its height is a quarter of this part of the way
constexpr float slower = 0.9f, faster = 1.2f;

TES_GameManager& game() { return *TES_GameManager::Instance; }
TempleEscapeManager& sounds() { return *TempleEscapeManager::Instance; }
float flatDistance(Vec3 a, Vec3 b) { return std::hypot(a.x - b.x, a.z - b.z); }
// Things here stand along an axis, so forward().x is about 0 or 1 either way; the half leaves room
// for rounding.
bool turned(const Object& thing) { return std::abs(thing.forward().x) > 0.5f; }  // stands on a run along +x
}  // namespace

// ---- Traps

void TES_MeshTrapController::frame() {
    time += frameTime();
    // At 0.5 s with a changeTime of 0.2 the quotient 2.5 is cut to 2, the third mesh. listMesh
    // must not be empty, as its size is the divisor.
    get<Model>()->mesh = listMesh[size_t(time / changeTime) % listMesh.size()];
}

// Moves by an amount, not to a place, so each call would lift the thorns further. The runner dies
// on the first touch, which keeps it to one.
void TES_ThornTrapController::GoUp() { moveBy(object(), {0, thornHeight, 0}, thornTime); }

void TES_SawTrapController::enabled() {
    start = object().child(0).localPosition().x;
    time = 0;
}

void TES_SawTrapController::frame() {
    time += frameTime();
    const float end = start + gearWay, swings = time / movingTime;
    // With start 0 and movingTime 2, the gear is at 0.5 after 1 s, at the far end 1 after 2 s,
    // back at 0 after 3 s and at -1 after 4 s. Odd swings lead back, and the spin changes sign
    // with them.
    const bool onward = swings < 1 || int(swings) % 2 == 0;
    const float x = swings < 1 ? mix(start, end, swings) : mix(end, -end, pingPong(swings - 1, 1));
    Object& gear = object().child(0);
    gear.setLocalPosition({x, gear.localPosition().y, gear.localPosition().z});
    gear.rotate({0, 0, (onward ? -gearSpin : gearSpin) * frameTime()});
}

void TES_TorusTrapController::frame() {
    const TES_PlayerController& runner = *game().playerController;
    if (fired || runner.isDead || !game().playing()) return;
    Vec3 away = object().position() - runner.object().position();
    // Compares only the coordinate across the run, so it fires once the runner is within about
    // half a unit of the line the trap stands on, however far along it.
    fired = rounded(turned(object()) ? away.z : away.x) == 0;
    if (fired) Fire();
}

void TES_TorusTrapController::Fire() {
    sounds().PlaySound(sounds().shot);
    // The half turn makes the bullet's forward the opposite of the trap's, and bullets move along
    // their own forward.
    game().take(game().bulletTemplate, object().position() + Vec3(0, muzzle, 0),
                object().turn() * turnAbout({0, 1, 0}, 180));
}

void TES_BulletController::frame() { object().move(object().forward() * game().bulletSpeed * frameTime()); }

// ---- The fireball

void TES_FireBallController::started() {
    start = object().position();
    next = gameManager->pieceAfter({});
}

Vec3 TES_FireBallController::goal() const { return next->position() + Vec3(0, gameManager->groundSize.y, 0); }

void TES_FireBallController::frame() {
    float away = distance(object().position(), playerController->object().position());
    // Based on the runner's full speed, not the present one: at 5 the ball does 4.5 when near and
    // 6 when far. It falls behind a good runner but catches one slowed to 1.
    float speed = playerController->maxMovingSpeed * (away < gameManager->maxDistance ? slower : faster);
    way += speed * frameTime();
    if (float length = flatDistance(start, goal()); way >= length) {
        Ref<Object> following = gameManager->pieceAfter(next);
        if (!following) return;  // long after the end
        // Keeps what was rolled beyond the piece, so the speed stays even. start must take goal()
        // before next changes, because goal() reads next.
        way -= length;
        start = goal();
        next = following;
    }
    const Vec3 end = goal();
    const float length = flatDistance(start, end), part = way / length;
    Vec3 place = mix(start, end, part);
    // The arc is zero at both ends, so it joins the rolling without a step. Over 4 units it peaks
    // halfway at 4 * 1.4 / 4 = 1.4.
    if (length > gapFrom * gameManager->groundSize.x) place.y += length * leap * part * (1 - part);
    object().setPosition(place);
    // Level and square to the way: rolling along +z gives +x. The new turn is multiplied from the
    // left, so it acts about this fixed axis and not one that tumbles with the ball.
    const Vec3 axis = normalized(Vec3(end.z - start.z, 0, start.x - end.x));
    ball->setTurn(turnAbout(axis, speed * ballSpin * frameTime()) * ball->turn());
}

// What stands in its way burns.
void TES_FireBallController::overlapEnter(const Overlap& hit) {
    if (!nameHas(hit.other, "Obstacle")) return;
    sounds().PlaySound(sounds().burnt);
    copy(playerController->firedParticle, hit.other.position());
    hit.other.setOn(false);
}

}  // namespace endless_runners::temple_escape
