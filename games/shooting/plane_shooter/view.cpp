/*
 * Moves what follows the plane and sets how the world around it looks. The curve controller eases
 * its bend towards targets that timers flip, hands it to the scene light and rolls the main camera
 * to match. The followers take their distance from the plane or target once, at the start, and
 * then keep it, reckoning with the body's movement since the last physics step. The rest sets
 * colours, from the distance flown or at random.
 */
#include "games/shooting/plane_shooter/view.h"

#include "engine/base/random.h"
#include "engine/base/smoothing.h"
#include "engine/draw/camera.h"
#include "engine/draw/daylight.h"
#include "engine/physics/body3d.h"
#include "engine/world/step_clock.h"
#include "games/kit/interval.h"

namespace shooting::plane_shooter {

namespace {
constexpr float lean = 2000;     // degrees for a bend of 1
constexpr float leanSpeed = 10;  // part of the way, each second

// A body moves with each step of physics; this is where it is by now.
float distanceOf(const Object& object) {
    const Ref<Body3D> body = object.get<Body3D>();
    return object.position().z + (body ? body->velocity.z * sinceStep() : 0);
}
void setDistance(Object& object, float z) {
    const Vec3 place = object.position();
    object.setPosition({place.x, place.y, z});
}
}  // namespace

// ---- The winding track

void PlaneCurveController::started() {
    camTrans = mainCamera()->object();
    CurveX = startX;
    CurveY = startY;
    TargetX = EndX;
    TargetY = -EndY;
    bend();
    // Flipping the sign sends the bend from one end to the other: with 5 seconds the height turns
    // every 5 and the sideways bend every 20.
    every(4 * TimeToChange, [this] { XCurve(); });
    every(TimeToChange, [this] { YCurve(); });
    const Vec3 angles = camTrans->localAngles();
    camTrans->setLocalAngles({angles.x, angles.y, CurveX * lean});
}

void PlaneCurveController::frame() {
    if (!canUpdate) return;
    CurveX = mix(CurveX, TargetX, SpeedToChange * frameTime());
    CurveY = mix(CurveY, TargetY, SpeedToChange * frameTime());
    bend();
    const Vec3 angles = camTrans->localAngles();
    camTrans->setLocalTurn(mix(camTrans->localTurn(), turnFromAngles({angles.x, angles.y, CurveX * lean}),
                               leanSpeed * frameTime()));
}

void PlaneCurveController::bend() const {
    Daylight& light = sceneLight();
    light.bend = {CurveX, CurveY};
    light.fogEnd = Distance;
}

// ---- Whoever follows

void PlaneCameraRotate::started() { dist = object().position().z - player->position().z; }

void PlaneCameraRotate::lateFrame() {
    const Vec3 angles = object().angles();
    const float away = angleBetween(angles.z, player->angles().z);
    // The goal is the present roll plus the difference, so the smoothing works on the difference
    // and not on the plane's raw angle.
    object().setAngles(
        {angles.x, angles.y, smoothTowards(angles.z, angles.z + away, zVelocity, smooth, frameTime())});
    setDistance(object(), distanceOf(*player) + dist);
}

void PlaneSmoothFollow::started() {
    begin();
    dist = object().position().z - target->position().z;
}

void PlaneSmoothFollow::frame() {
    if (!target || !beginDO || gameOverDO) return;
    const float way = distanceOf(*target);
    // With a step of 30 and the target at 70 this stands at 60 plus dist. A step of 0 skips the
    // division.
    setDistance(object(), (step > 0 ? step * std::floor(way / step) : way) + dist);
}

// ---- Colours

void Skies::frame() {
    // Behind the start counts as 0, as a negative number can't become an index. With 400 units,
    // 1000 gives 2.5, which is number 2 unmixed, and 1140 gives 2.85, halfway into the next. The
    // lists must not be empty, because the index is taken modulo their size.
    const float way = std::max(player->position().z, 0.0f) / length;
    const auto now = [&](const std::vector<Color>& list) {
        constexpr float change = 0.3f;  // of the way
        const size_t number = size_t(way);
        const float part = std::max(0.0f, (way - std::floor(way) - 1 + change) / change);
        return mix(list[number % list.size()], list[(number + 1) % list.size()], part);
    };
    mainCamera()->background = {now(tops), now(bottoms)};
    dragon->own().color = now(lights);
}

void PlaneRandColor::created() {
    get<Model>()->own().color = {randomFloat(), randomFloat(), randomFloat(), 1};
}

void PlaneRandColor::frame() {
    if (intervalOver(timer, WaitTime)) created();
}

}  // namespace shooting::plane_shooter
