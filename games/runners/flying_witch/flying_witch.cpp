#include "games/runners/flying_witch/flying_witch.h"

#include "core/tools/input_tool.h"
#include "engine/base/smoothing.h"
#include "engine/physics/events.h"
#include "engine/world/time.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"

namespace runners::flying_witch {

namespace {
constexpr float lifted = 7;           // units a second
constexpr float frameSeconds = 0.8f;  // for each of the two pictures in flight
// It looks where it flies. Degrees: for each unit a second, at most, and a second.
constexpr float tiltBySpeed = 3, steepest = 18, tiltSpeed = 160;
constexpr float tumbleTime = 0.7f;
constexpr int puffs = 5, starSparks = 5, crashSparks = 9;
constexpr int hourStars = 10;

FlyingWitchGameManager& game() { return *findOne<FlyingWitchGameManager>(); }
}  // namespace

// ---- The game

void FlyingWitchGameManager::begin(int) {
    giveToEye(Player->object(), randomEyeColor());
    Player->rb->velocity = {0, lifted};
    showScore(0);
    round.add(animate());
}

void FlyingWitchGameManager::frame() {
    timer = running() ? timer + frameTime() : 0;
    if (running() && InputTool::TapDown()) Player->lift();
    if (timer < maxTime) return;
    timer = 0;
    copy(pick(Obstacles), Player->object().parent());
}

void FlyingWitchGameManager::star() {
    const int stars = ++Player->moneyAmout;
    showScore(stars);
    keepBest(sceneKey(shell().bestKey), stars);
    hours->show(stars / hourStars);
}

void FlyingWitchGameManager::crash() {
    playOnce(hit);
    end(Player->moneyAmout);
    Player->looks->picture = SpritePlayer3;
    Player->tumble();
}

Routine FlyingWitchGameManager::animate() {
    while (true) {
        Player->looks->picture = SpritePlayer2;
        co_await seconds(frameSeconds);
        Player->looks->picture = SpritePlayer1;
        co_await seconds(frameSeconds);
    }
}

// ---- The figure

void FlyingWitchPlayerControl::lift() {
    rb->velocity = {0, lifted};
    playOnce(Fly);
    breeze->emit(puffs);
}

void FlyingWitchPlayerControl::frame() {
    if (!game().running()) return;
    const float tilt = std::clamp(rb->velocity.y * tiltBySpeed, -steepest, steepest);
    Object& figure = looks->object();
    figure.setLocalAngles({0, 0, stepTowardsAngle(figure.localAngles().z, tilt, tiltSpeed * frameTime())});
}

void FlyingWitchPlayerControl::tumble() {
    sparks->emit(crashSparks);
    turnBy(looks->object(), {0, 0, -360 - looks->object().localAngles().z}, tumbleTime).ease(Ease::OutQuad);
}

void FlyingWitchPlayerControl::overlapEnter(const Overlap& overlap) {
    if (!game().running()) return;
    if (overlap.other.tag == "Finish") return game().crash();
    if (overlap.other.name != "Star") return;
    destroy(overlap.other);
    playOnce(audioSource);
    sparks->emit(starSparks);
    game().star();
}

// ---- What comes

void FlyingWitchMovement::frame() {
    if (!game().running()) return;
    const Vec3 place = object().localPosition();
    const float x = place.x - speed * frameTime();
    if (x <= end && object().tag == "Finish") return destroy(object());
    object().setLocalPosition(Vec3(x <= end ? x + start - end : x, place.y, 0));
}

}  // namespace runners::flying_witch
