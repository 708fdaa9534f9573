/*
 * Turns the fingers resting on each half into a direction, a picture and a clamped sideways step,
 * and passes bullet hits on to the manager.
 */
#include "games/vision/downhill_skier/skier.h"

#include "engine/draw/sprite.h"
#include "engine/physics/events.h"

namespace vision::downhill_skier {

namespace {
constexpr float sideSpeed = 2;
enum Pose { straight, toLeft, toRight };
}  // namespace

void SkiAPlayer::frame() {
    // Any number of fingers on a side counts as one, and both sides together give 0.
    const int way = int(!onRight.empty()) - int(!onLeft.empty());
    get<Sprite>()->picture = PlMoveSp.at(way == 0 ? straight : way < 0 ? toLeft : toRight);
    const Vec3 place = object().position();
    const float x = place.x + float(way) * sideSpeed * frameTime();
    object().setPosition(Vec2(std::clamp(x, -Manager->MaxX, Manager->MaxX), place.y));
}

void SkiAPlayer::overlapEnter(const Overlap& overlap) {
    if (!nameHas(overlap.other, "Bullet")) return;
    // Switched off so that one bullet cannot cost two lives.
    overlap.other.setOn(false);
    Manager->hurt();
}

}  // namespace vision::downhill_skier
