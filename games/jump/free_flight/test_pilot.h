#pragma once
// For tests and for making routes: how a child pushes the stick to fly from sphere to sphere.
#include "engine/physics/search3d.h"
#include "games/jump/free_flight/aeroplane.h"
#include "games/jump/free_flight/pickup_sphere.h"

namespace jump::free_flight {

class TestPilot {
public:
    Vec2 wantedStick();

private:
    static constexpr float fullTurnFrom = 45;  // degrees off
    static constexpr float turnEffort = 0.6f;  // units for each degree
    static constexpr float wingSpan = 6, wallInSight = 55, wallTurn = 40;
    static constexpr float muchNearer = 0.6f;   // another sphere takes over
    static constexpr float turningCircle = 30;  // its radius

    void choose();
    float turnAround(Vec3 way) const;
    float turnTo(const FK_PickupSphere& sphere) const;

    Ref<FK_AirplaneUserControl> control = findOne<FK_AirplaneUserControl>(true);
    Ref<FK_PickupSphere> goal;
};

// To the right, in degrees.
inline float TestPilot::turnTo(const FK_PickupSphere& sphere) const {
    const Object& plane = control->object();
    const Vec3 way = sphere.object().position() - plane.position(), nose = plane.forward();
    return signedAngle({way.x, way.z}, {nose.x, nose.z});
}

// The nearest one. Turning round takes longer than flying on.
inline void TestPilot::choose() {
    auto effort = [&](const FK_PickupSphere& sphere) {
        return glm::length(sphere.object().position() - control->object().position()) +
               std::abs(turnTo(sphere)) * turnEffort;
    };
    Ref<FK_PickupSphere> best;
    for (auto& sphere : findAll<FK_PickupSphere>())
        if (!sphere->collected() && (!best || effort(*sphere) < effort(*best))) best = sphere;
    if (!goal || goal->collected() || (best && effort(*best) < muchNearer * effort(*goal))) goal = best;
}

// Past a mill or a house that stands in the way, on the nearer side.
inline float TestPilot::turnAround(Vec3 way) const {
    Object& plane = control->object();
    const Vec3 level = normalized(Vec3(way.x, 0, way.z));
    for (const CastHit3D& hit :
         castSphere(plane.position() + Vec3(0, wingSpan / 2, 0), wingSpan / 2, level,
                    std::min(glm::length(way), wallInSight), {.triggers = false, .skip = plane})) {
        if (hit.normal.y > 0.5f) continue;
        const Vec3 middle = hit.collider->bounds().center() - plane.position();
        return signedAngle({middle.x, middle.z}, {level.x, level.z}) > 0 ? -wallTurn : wallTurn;
    }
    return 0;
}

// Straight on while it lies within the turning circle, where no bank would ever reach it.
inline Vec2 TestPilot::wantedStick() {
    choose();
    if (!goal) return {0, 0};
    const Object& plane = control->object();
    const Vec3 way = goal->object().position() - plane.position(), nose = plane.forward();
    const float off = turnTo(*goal) + turnAround(way);
    const Vec3 side =
        normalized(glm::cross(Vec3(0, 1, 0), nose)) * (off < 0 ? -turningCircle : turningCircle);
    const float reach = goal->object().scale().x;
    const bool tooNear = glm::length(Vec2(way.x - side.x, way.z - side.z)) < turningCircle - reach;
    const float climb = degrees(std::atan2(way.y, glm::length(Vec2(way.x, way.z))));
    return {tooNear ? 0 : std::clamp(off / fullTurnFrom, -1.0f, 1.0f),
            std::clamp(-climb / control->maxPitchAngle, -1.0f, 1.0f)};
}

}  // namespace jump::free_flight
