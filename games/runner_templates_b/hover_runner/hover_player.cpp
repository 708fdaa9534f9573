/*
 * Flies the player's craft along +x and steers it across, along z. In each frame it moves and
 * steers, gathers speed, shows a new player the way, counts down the powers, and then either
 * shoots or checks for ground. A trap or missing ground ends the flight through `Die`. The hint
 * hand gets its goal from `bestLane`, which rates lanes by `freeWay`. The camera at the end starts
 * to follow once the craft has drawn ahead.
 */
#include "games/runner_templates_b/hover_runner/hover_player.h"

#include "engine/draw/line.h"
#include "engine/physics/events.h"
#include "engine/physics/search3d.h"
#include "games/kit/game_shell.h"
#include "games/kit/name_has.h"
#include "games/kit/thumbs.h"
#include "games/runner_templates_b/hover_runner/hover_game.h"

namespace runner_templates_b::hover_runner {

namespace {
const Quat ahead = turnAbout({0, 1, 0}, 90);  // its model looks along +z
constexpr float tiltFaster = 5;               // degrees a second for each unit of turnSpeed
constexpr float learntAfter = 0.4f;           // seconds of steering
constexpr float calmSpeed = 10,
                hurries = 8;    // until it is steered, and how much faster it gets each second then
constexpr float patience = 10;  // seconds
constexpr int shownUntil = 20;  // points
constexpr int farFlight = 60;   // who ever got so many needs no help
constexpr float sightSeconds = 3, there = 0.3f;
constexpr float groundWithin = 5;
constexpr float touched = 0.8f;  // of its size: to brush past something does no harm

constexpr float endsSoon = 2, blinkTime = 0.4f;  // seconds of a power

constexpr float fallPart = 0.5f, fallSpin = 2;
constexpr float goneAfter = 0.2f;

// It blinks before it ends.
bool isSeen(float left) { return left > endsSoon || std::fmod(left, blinkTime) > blinkTime / 2; }
}  // namespace

void SkimvaultPlayerController::started() {
    isNew = !knowsHow && game->shell().best() < farFlight;
    // A new player starts at 10 and speeds up in `hurry`; others have full speed at once.
    haste = isNew ? calmSpeed : maxSpeed;
    RefreshChara();
}

// Can run again after a change of character, as it first removes the trail and beams of the last
// one.
void SkimvaultPlayerController::RefreshChara() {
    if (trail) destroy(trail);
    for (auto& beam : listLaserPoint) destroy(beam);
    listLaserPoint.clear();
    Object& character = RunnerCharacters::any->current()->object();
    Ref<Model> model = character.get<Model>();
    get<Model>()->mesh = model->mesh;
    // With its own copy, changes to the craft's material don't reach the character that it came
    // from.
    get<Model>()->material = model->material.copy();
    const Bounds bounds = model->localBounds();
    get<BoxCollider3D>()->offset = bounds.center();
    get<BoxCollider3D>()->size = bounds.size() * touched;
    // The character's children only mark places: one with "Trail" in its name gets the trail, each
    // other one a laser beam.
    for (auto& mark : character.children()) {
        bool isTrail = nameHas(*mark, "Trail");
        Ref<Object> made = copy(isTrail ? trailTemplate : laserPointTemplate, Ref<Object>(object()));
        made->setLocalPosition(mark->localPosition());
        if (isTrail) {
            trail = made;
        } else {
            made->get<Line>()->points = {Vec3(0), Vec3(0, 0, game->laserLength)};
            listLaserPoint.push_back(made);
        }
    }
    // The new beams have to match the power that is running now.
    SetLaserState(InLaserMode());
}

void SkimvaultPlayerController::frame() {
    if (!game->playing()) return;
    object().move({Speed() * frameTime(), 0, 0});
    // `fall` waits a frame before it ends the game, and in that time the craft must not steer.
    if (!falling) steer();
    hurry();
    showWay();
    countDown();
    // With the laser on, a gap does no harm: the ground is checked again only when the power is
    // over.
    if (InLaserMode()) shoot();
    else if (!disableCheckGameOver && !falling && !overGround()) fall();
}

void SkimvaultPlayerController::steer() {
    const float lean = game->steerable() ? -halfHeld() : 0;
    if (lean != 0) {
        // Only time with a lean counts, as this is how `steered` tells that the player has learnt
        // it.
        steeredFor += frameTime();
        Vec3 place = object().position();
        place.z = std::clamp(place.z + lean * turnSpeed * frameTime(), -lastLane, lastLane);
        object().setPosition(place);
    }
    // Without a lean the target is 0, so the craft also levels out gradually.
    tilt = stepTowards(tilt, lean * turnAngle, turnSpeed * tiltFaster * frameTime());
    object().setTurn(turnAbout({1, 0, 0}, tilt) * ahead);
}

bool SkimvaultPlayerController::steered() const { return steeredFor >= learntAfter; }

void SkimvaultPlayerController::hurry() {
    flownFor += frameTime();
    // From 10 to a top speed of 50 this takes 5 seconds. It starts after 0.4 seconds of steering,
    // or after 10 seconds of flight without it. When maxSpeed grows, haste catches up at the same
    // rate.
    if (steered() || flownFor > patience) haste = std::min(haste + hurries * frameTime(), maxSpeed);
}

// ---- The way past the traps

float SkimvaultPlayerController::freeWay(float z, float sight) const {
    constexpr float behind = 6;  // a sweep ignores what it starts in
    constexpr Vec3 room{1, 1.6f, 2};
    const Vec3 place = object().position(), from{place.x - behind, place.y, z};
    float way = sight;
    // The first fitting hit ends the search, so the hits have to come from near to far. The 6
    // units of run-up are taken off again: a hit at 26 leaves 20 free, and one at 5, beside the
    // craft, leaves 0.
    for (const CastHit3D& hit : castBox(from, room, Quat(1, 0, 0, 0), {1, 0, 0}, sight + behind))
        if (hit.object().tag == "Respawn" && hit.distance > behind - 4) {
            way = std::max(hit.distance - behind, 0.0f);
            break;
        }
    // Looks for ground every 5 units, up to the trap found above, and returns the first place
    // without any. Triggers don't count as ground.
    for (float x = 0; x < way; x += 5)
        if (!castRay({{place.x + x, place.y, z}, {0, -1, 0}}, groundWithin, {.triggers = false})) return x;
    return way;
}

// Only where the way there is free, too.
float SkimvaultPlayerController::bestLane(float sight) const {
    // At speed 30 and turnSpeed 10 the craft flies 3 units on for each unit aside.
    const float z = object().position().z, forward = Speed() / turnSpeed;  // for each unit aside
    // Staying is the measure that another lane has to beat.
    float best = freeWay(z, sight), goal = z;
    for (float side : {1.0f, -1.0f})
        for (float lane = side * lastLane; (lane - z) * side > 0.5f; lane -= side * 3) {
            float way = freeWay(lane, sight);
            // Tries the places in between at steps of 1.5. To pass 3 units aside with `forward` at
            // 3, it needs 9 + 2 free units there. A way of 0 rules the lane out, as `best` is
            // never below 0.
            for (float between = lane - side * 1.5f; (between - z) * side > 0; between -= side * 1.5f)
                if (freeWay(between, sight) < (between - z) * side * forward + 2) way = 0;
            if (way < (lane - z) * side * forward + 2) way = 0;
            // Each unit aside costs one unit of free way: against 20 straight on, a lane 3 aside
            // wins with 24 but not with 23.
            if (way - std::abs(lane - z) > best) best = way - std::abs(lane - z), goal = lane;
        }
    return goal;
}

// On the empty way at the start it shows how to steer.
void SkimvaultPlayerController::showWay() {
    // Once learnt it stays learnt, even when the score starts again.
    knowsHow |= steered() && game->runner().score >= shownUntil;
    if (!isNew || knowsHow || falling) return hand->hide();
    const float z = object().position().z;
    // The goal is kept until it is reached, so that the hand doesn't waver between lanes.
    if (!goal || std::abs(*goal - z) < there) goal = bestLane(sightSeconds * Speed());
    const float way = *goal - z;
    // Already in the best lane: the goal is dropped and sought again in the next frame. Until the
    // player has steered, the hand still shows the right sign.
    if (std::abs(way) < there) {
        goal.reset();
        return hand->keepTapping(steered() ? nullptr : rightSign);
    }
    // Set only between two presses, so that a running one keeps its length: 6 units at turnSpeed
    // 12 take half a second.
    if (hand->pressedFor() == 0) hand->pressTime = std::abs(way) / turnSpeed;
    hand->keepTapping(way > 0 ? leftSign : rightSign);
}

// ---- Laser and magnet

void SkimvaultPlayerController::IncreaseSpeed() {
    // Both rise alike, so the distance between them stays.
    normalSpeed += speedIncreaseFactor;
    maxSpeed += speedIncreaseFactor;
}

void SkimvaultPlayerController::collect(SkimvaultItemType item) {
    // A second item fills the time up again and doesn't add to what is left.
    if (item == SkimvaultItemType::LASER) laserTime = game->laserModeTime;
    if (item == SkimvaultItemType::MAGNET) magnetTime = game->magnetModeTime;
}

void SkimvaultPlayerController::countDown() {
    laserTime = std::max(laserTime - frameTime(), 0.0f);
    magnetTime = std::max(magnetTime - frameTime(), 0.0f);
    // Steady above 2 seconds, then blinking: on at 1.9, as the remainder 0.3 is over 0.2, and off
    // at 1.7 with 0.1. At 0 it is off.
    SetLaserState(isSeen(laserTime));
    magnetSign->setOn(isSeen(magnetTime));
}

void SkimvaultPlayerController::SetLaserState(bool active) {
    for (auto& beam : listLaserPoint) beam->setOn(active);
}

void SkimvaultPlayerController::shoot() {
    // Each beam destroys at most one trap a frame, the first in its list of hits, and passes over
    // hits with other tags.
    for (auto& beam : listLaserPoint)
        for (const CastHit3D& hit : castRayAll({beam->position(), {1, 0, 0}}, game->laserLength))
            if (hit.object().tag == "Respawn") {
                game->destroyObstacle(hit.object());
                break;
            }
}

// ---- Ends

bool SkimvaultPlayerController::overGround() const {
    // The model's length lies along its z, which points along +x in flight. So the fall begins
    // when the nose has left the ground, not the middle.
    Vec3 nose = object().position() + Vec3(get<Model>()->localBounds().size().z / 2, 0, 0);
    return bool(castRay({nose, {0, -1, 0}}, groundWithin, {.triggers = false}));
}

Routine SkimvaultPlayerController::fall() {
    // Set before the first wait, or the next frame would start a second fall.
    falling = true;
    co_await nextFrame();
    // Read once, before the game ends, so that the whole drop keeps this speed.
    float speed = Speed();
    // A negative time leaves the craft visible; it is hidden below, after the splash.
    Die(-1);
    while (object().position().y > game->lake->position().y) {
        // Equal parts forward and down make a slope of 45 degrees: at speed 20, 10 units a second
        // each way.
        object().move(Vec3(1, -1, 0) * speed * fallPart * frameTime());
        object().rotate({speed * fallSpin * frameTime(), 0, 0});
        co_await nextFrame();
    }
    game->splash(object().position());
    object().setOn(false);
}

void SkimvaultPlayerController::overlapEnter(const Overlap& hit) {
    // Only traps end the flight, and only during play, so a falling craft doesn't explode as well.
    if (!game->playing() || hit.other.tag != "Respawn") return;
    game->explode(object().position(), true);
    cameraController->Shake();
    Die(goneAfter);
}

void SkimvaultPlayerController::Die(float disappearAfter) {
    PlayerDied();
    SetLaserState(false);
    if (disappearAfter >= 0) after(disappearAfter, [this] { object().setOn(false); });
}

// ---- The camera

bool SkimvaultCameraController::follows() {
    if (!game->playing()) return false;
    // The distance is taken once, in the first frame in which the craft is far enough ahead. With
    // a limit of 8, a craft 8.1 ahead starts the chase, and the camera then keeps that distance
    // instead of jumping.
    if (!isFollow) {
        originalDistance = place - playerTransform->position();
        isFollow = -originalDistance.x > game->distanceCamtoPlayer;
    }
    return isFollow;
}

}  // namespace runner_templates_b::hover_runner
