/*
 * Turns what a gull touches into calls on the game. Piece::overlapEnter() lets through only
 * touches by a player during play, and each kind of piece answers in its own touched(). Flags and
 * pinwheels take their colours from the game by index. CS_MovingObject stands apart: it moves its
 * object in lateFrame() and knows nothing of touches.
 */
#include "games/jump/colour_split/pieces.h"

#include "engine/physics/events.h"
#include "engine/world/tween.h"
#include "games/jump/colour_split/colour_split.h"
#include "games/kit/interval.h"

namespace jump::colour_split {

namespace {
constexpr float swell = 1.25f, swellTime = 0.3f;
constexpr float fullSwing = 180;

CS_GameController& game() { return *CS_GameController::Instance; }
void stir(Object& object) { scaleTo(object, 1, swellTime).from(swell).alone(); }
}  // namespace

void Piece::overlapEnter(const Overlap& overlap) {
    if (overlap.other.tag == "Player" && game().running()) touched();
}

void CS_Block::started() { cloth->color = game().colorOf(colorIndex); }

void CS_Block::touched() {
    const bool lets = colorIndex == game().player->colorIndex;
    // Both gulls may touch the same flag, so the second gets no sound. A gull of another colour
    // still crashes into a flag that was passed before.
    if (lets && wasPassed) return;
    stir(object());
    if (!lets) return game().crash();
    wasPassed = true;
    playOnce(passed);
}

void CS_ObstacleBlock::touched() {
    stir(object());
    game().crash();
}

void CS_ColorBall::started() {
    // Children beyond the number of colours begin the list again, so possibleColors must not be
    // empty.
    for (auto& wheel : wheels)
        for (int i = 0; i < wheel->childCount(); i++)
            wheel->child(i).get<Sprite>()->color = game().colorOf(possibleColors[i % possibleColors.size()]);
}

void CS_ColorBall::frame() {
    if (!intervalOver(shown, switchColorTime)) return;
    index = (index + 1) % int(possibleColors.size());
    // The hub's colour is for show: recolor() makes its own draw and doesn't ask for index.
    for (auto& wheel : wheels)
        wheel->child(wheel->childCount() - 1).get<Sprite>()->color = game().colorOf(possibleColors[index]);
}

void CS_ColorBall::touched() {
    game().recolor(possibleColors);
    playOnce(changed);
    object().setOn(false);
}

void CS_Item::touched() {
    playOnce(Clip);
    if (!isPickedUp) {
        stir(object());
        // Unlike crash(), this ends the game without the gulls tumbling down.
        return game().gameOver();
    }
    // Before destroy(), because the sparks are placed where the star is.
    game().collect(object());
    destroy(object());
}

void CS_FinishBlock::touched() { game().finish(); }

// ---- Pieces that move

void CS_MovingObject::started() {
    initialPosition = object().localPosition();
    initialRotation = object().localAngles().z;
}

void CS_MovingObject::lateFrame() {
    if (rotateSpeed != 0) turnOn();
    if (!waypoints.empty()) moveOn();
}

void CS_MovingObject::turnOn() {
    // Taken from the scene's time and not from a sum of steps, so pieces of equal rotateSpeed
    // swing in step whenever they were made. At 50 one swing there and back takes 4π seconds,
    // about 12.6.
    const float angle = rotatePingPong
                            ? initialRotation + fullSwing * std::sin(float(sceneTime()) * rotateSpeed * 0.01f)
                            : object().angles().z + rotateSpeed * frameTime();
    object().setAngles({0, 0, angle});
}

void CS_MovingObject::moveOn() {
    const CS_Waypoint& to = waypoints[currentWaypoint];
    const Vec3 goal = initialPosition + Vec3(to.waypoint, 0);
    object().setLocalPosition(stepTowards(object().localPosition(), goal, moveSpeed * frameTime()));
    // The wait counts only once the goal is reached, as intervalOver() isn't called before.
    if (!same(object().localPosition(), goal) || !intervalOver(waited, to.waitTime)) return;
    // Of three waypoints, 2, 1 and 0 are visited in turn; below 0 the piece is set on 2 without
    // travelling. A single one is simply kept.
    if (--currentWaypoint >= 0) return;
    currentWaypoint = int(waypoints.size()) - 1;
    object().setLocalPosition(initialPosition + Vec3(waypoints[currentWaypoint].waypoint, 0));
}

}  // namespace jump::colour_split
