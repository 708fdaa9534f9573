/*
 * Aims the gun at a point on the screen, makes it recoil, and sends a copy of the cork there that
 * shrinks on its way and is destroyed on arrival.
 */
#include "games/shooting/sharpshooter/cork_gun.h"

#include "engine/ui/canvas.h"
#include "engine/world/tween.h"

namespace shooting::sharpshooter {

namespace {
constexpr float flightSeconds = 0.1f, recoilSeconds = 0.2f;
constexpr float corkAtHit = 0.5f;  // it flies away from the eye
constexpr float widestTurn = 80;
}  // namespace

void CorkGun::shoot(Vec2 screenPoint) {
    const Vec3 goal = worldPoint(object(), screenPoint);
    const Vec2 way = flat(goal - object().position());
    // With x before y, straight up is 0, and equal parts up and right give -45. Straight to the
    // right would be -90 and is held at -80.
    const float turn = -degrees(std::atan2(way.x, way.y));
    object().setLocalAngles({0, 0, std::clamp(turn, -widestTurn, widestTurn)});
    punchScale(object(), {0.1f, -0.18f, 0}, recoilSeconds);
    playOnce(pop);

    Ref<Object> shot = copy(cork, object().parent());
    shot->setPosition(object().position());
    moveTo(*shot, goal, flightSeconds).thenDestroy();
    scaleTo(*shot, corkAtHit, flightSeconds);
}

}  // namespace shooting::sharpshooter
