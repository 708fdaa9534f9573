#include "games/jump/free_flight/route_setter.h"

#include "engine/physics/search3d.h"
#include "games/jump/free_flight/level_flow.h"
#include "games/jump/free_flight/pickup_sphere.h"
#include "games/kit/on_screen.h"
#include "games/kit/per_scene.h"

namespace jump::free_flight {

namespace {
PerScene<int> stage(0), lastRoute(-1);

constexpr float arrowHeight = 4.6f;
constexpr float sharpest = 80;      // degrees that it points aside
constexpr float inSight = 0.12f;    // of the picture, from its edge
constexpr float fullTurnFrom = 45;  // degrees off
constexpr float turnEffort = 0.6f;  // units for each degree
constexpr float wingSpan = 6, wallInSight = 55, wallTurn = 40;
constexpr float muchNearer = 0.6f;   // another sphere takes over
constexpr float turningCircle = 30;  // its radius
constexpr float helpAfter = 4;       // seconds
constexpr float offCourse = 0.3f;    // of the stick's way
}  // namespace

// ---- Routes

void RouteSetter::flightEnded(bool completed) {
    int& now = stage.here();
    now = std::clamp(now + (completed ? 1 : -1), 0, stages - 1);
}

void RouteSetter::created() {
    for (const Stop& stop : asked ? *asked : draw())
        copy(stop.storks ? flock : pickup, stop.at, Quat(1, 0, 0, 0), object());
}

Route RouteSetter::draw() const {
    const int each = int(routes->size()) / stages;
    std::vector<int> numbers;
    for (int i = stage.here() * each; i < (stage.here() + 1) * each; i++)
        if (i != lastRoute.here()) numbers.push_back(i);
    return (*routes)[size_t(lastRoute.here() = pick(numbers))];
}

// ---- The way there

void FlightGuide::started() {
    arrow->setOn(false);
    FK_TakeOffPublisher::OnTakeOffEvent.add(*this, [this] {
        if (std::exchange(flying, true)) return;
        choose();
        if (goal) hand->trace(push());
    });
    FK_PickupSphere::OnCollectEvent.add(*this, [this] {
        HintHand::succeeded();
        hand->hide();
        idle = 0;
    });
}

// To the right, in degrees.
float FlightGuide::turnTo(const FK_PickupSphere& sphere) const {
    const Object& plane = control->object();
    const Vec3 way = sphere.object().position() - plane.position(), nose = plane.forward();
    return signedAngle({way.x, way.z}, {nose.x, nose.z});
}

// The nearest one. Turning round takes longer than flying on.
void FlightGuide::choose() {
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
float FlightGuide::turnAround(Vec3 way) const {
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
Vec2 FlightGuide::wantedStick() const {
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

std::vector<HintHand::Spot> FlightGuide::push() const {
    const Bounds2D base = areaOnScreen(control->touchControl->pulledIn());
    return {base.center(), base.center() + wantedStick() * base.size() / 2.0f};
}

void FlightGuide::lateFrame() {
    if (!flying) return;
    choose();
    if (!goal) return arrow->setOn(false);
    idle = control->stick() == Vec2(0) ? idle + frameTime() : 0;
    if (hand->object().on()) hand->aim(push());
    else if (idle > helpAfter && glm::length(wantedStick()) > offCourse) hand->trace(push());
    const Vec3 there = goal->object().position(), seen = mainCamera()->toPart(there);
    const bool shown = seen.z > 0 && std::min({seen.x, seen.y, 1 - seen.x, 1 - seen.y}) > inSight;
    arrow->setOn(!shown);
    // What lies behind is reached by turning, so it never points back at the child.
    const Object& plane = control->object();
    const Vec3 nose = plane.forward();
    arrow->setPosition(plane.position() + Vec3(0, arrowHeight, 0));
    arrow->setTurn(turnAbout({0, 1, 0}, std::clamp(turnTo(*goal), -sharpest, sharpest)) *
                   turnAlong({nose.x, 0, nose.z}));
}

}  // namespace jump::free_flight
