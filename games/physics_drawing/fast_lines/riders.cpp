#include "games/physics_drawing/fast_lines/riders.h"

#include "engine/draw/sprite.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/physics_drawing/fast_lines/fast_lines.h"

namespace physics_drawing::fast_lines {
namespace {
constexpr float slowest = 1, slowFor = 3;  // a vehicle that is stuck

void tint(Object& object, Color color) {
    for (const Ref<Sprite>& part : object.getAllBelow<Sprite>()) part->color = color;
}
}  // namespace

// ---- Both

void Rider::started() {
    game = findOne<FastLinesUIEvents>();
    rigidBody2D = get<Body>();
}

// The faster, the louder.
void Rider::frame() {
    const bool heard = moves() && timeScale() > 0 && game->running();
    if (heard && !audioSource->playing()) audioSource->resume();
    if (!heard && audioSource->playing()) audioSource->pause();
    audioSource->volume = std::min(glm::length(rigidBody2D->velocity) / loudFrom, 1.0f);
}

void Rider::overlapEnter(const Overlap& overlap) {
    if (overlap.other.name == "Target") game->GameOver();
    if (overlap.other.name == "Dead") game->Restart();
}

// ---- The vehicle

void FastLinesVechicle::started() {
    Rider::started();
    tint(object(), randomEyeColor());
    for (const Ref<Object>& thing : Enviroment->children()) tint(*thing, randomEyeColor());
}

void FastLinesVechicle::physicsStep() {
    // Its wheels too, or they would pull it along faster.
    for (const Ref<Body>& part : object().getAllBelow<Body>())
        part->velocity = glm::min(part->velocity, maxSpeed);
    const float speed = glm::length(rigidBody2D->velocity);
    if (vechicleSpeed) vechicleSpeed->text = formatText("{0:F1}", speed);
    slowTimer = speed <= slowest ? slowTimer + stepTime() : 0;
    if (slowTimer >= slowFor) game->Restart();
}

// ---- The ball

void FastLinesBall::started() {
    Rider::started();
    const std::array<Color, 2> colors = eyeColorPair();
    tint(object(), colors[0]);
    tint(*Goal, colors[1]);
}

void FastLinesBall::SimulateBall() {
    if (std::exchange(isStart, true)) return;
    rigidBody2D->type = BodyType::dynamic;
    if (cord) cord->setOn(false);
}

// ---- The camera

void FastLinesCameraFollow::frame() {
    if (!target) return;
    Vec3 place = object().position();
    const Vec3 goal = target->position();
    if (followX) place.x += (goal.x - xMargin - place.x) * std::clamp(xSmooth * frameTime(), 0.0f, 1.0f);
    if (followY) place.y += (goal.y - yMargin - place.y) * std::clamp(ySmooth * frameTime(), 0.0f, 1.0f);
    object().setPosition(place);
}

}  // namespace physics_drawing::fast_lines
