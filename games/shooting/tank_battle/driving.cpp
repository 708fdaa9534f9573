#include "games/shooting/tank_battle/driving.h"

#include "engine/device/input.h"
#include "engine/physics/search.h"
#include "engine/world/time.h"

namespace shooting::tank_battle {

namespace {
constexpr float skinWidth = 0.02f;    // between a tank and what stops it
constexpr float probesFrom = 0.01f;   // outside its edge
constexpr int TotalRays = 4;          // along each edge; the two outer ones only feel for corners
constexpr float leastPull = 0.25f;    // of the joystick
constexpr float leastDrive = 0.001f;  // in a frame, of tanks that drive by themselves
constexpr float leastPush = 0.01f;    // against an enemy
}  // namespace

uint32_t BTB_TankController::obstacles() const {
    uint32_t layers = 0;
    for (int layer : PlatformMask) layers |= 1u << layer;
    return layers;
}

void BTB_TankController::lateFrame() {
    if (frameTime() == 0) return;
    HitWall = false;
    Move(velocity * frameTime());
}

void BTB_TankController::Move(Vec2 way) {
    if (!HandleCollisions) return object().move(deep(way));
    for (int axis : {0, 1}) {
        Vec2 part{0};
        part[axis] = way[axis];
        if (std::abs(way[axis]) > leastDrive) limit(part, axis);
        object().move(deep(part));
    }
}

// Shortens the way on one axis up to what stands in it. Where only a corner of the child's tank would touch,
// it glides aside instead, or a small hand would never get it into a lane.
void BTB_TankController::limit(Vec2& way, int axis, bool aside) {
    const bool mine = typeControl == TypeControl::Player;
    const int across = 1 - axis;
    const float sign = way[axis] > 0 ? 1.0f : -1.0f;
    const Bounds bounds = box->bounds();
    const Vec2 middle = flat(bounds.center()), half = flat(bounds.size()) / 2.0f;
    Vec2 along{0};
    along[axis] = sign;

    bool stopped = false;
    float glide = 0;
    float length = std::abs(way[axis]);
    for (int ray = 0; ray < TotalRays; ray++) {
        Vec2 from = middle;
        from[axis] += sign * (half[axis] + probesFrom);
        from[across] += mix(-1.0f, 1.0f, float(ray) / (TotalRays - 1)) * (half[across] - skinWidth);
        const auto hit = castRay(from, along, length + skinWidth,
                                 {.layers = obstacles(), .triggers = false, .skip = object()});
        if (!hit) continue;
        const bool enemy = hit->object().tag == "Finish";
        if (!mine) HitWall = typeControl == TypeControl::Items || axis == 1 || hit->object().tag != "Player";
        else if (enemy) {
            HitWall = true;
            if (length < leastPush) continue;
        } else if (!aside && (ray == 0 || ray == TotalRays - 1)) {
            // Both corners at once are a wall.
            glide = ray == 0 ? 1.0f : glide == 0 ? -1.0f : 0;
            if (glide != 0) continue;
        }
        stopped = true;
        length = hit->distance;
        way[axis] = sign * (length - skinWidth);
        if (length <= skinWidth) break;
    }
    if (stopped || glide == 0) return;
    Vec2 round{0};
    round[across] = glide * std::abs(way[axis]);
    limit(round, across, true);
    way = round;
}

void BTB_ControllerInput::created() {
    _controller = get<BTB_TankController>();
    if (!bodySprite) bodySprite = object().getBelow<Sprite>(true);
}

void BTB_ControllerInput::started() {
    if (VirtualJoystick) VirtualJoystick->object().setOn(true);
    if (Btn_Attack) Btn_Attack->setOn(true);
}

void BTB_ControllerInput::drive(Vec2 to, float turn) {
    direction = to;
    bodySprite->object().setLocalAngles({0, 0, turn});
}

void BTB_ControllerInput::frame() {
    if (VirtualJoystick) steer();
    _controller->velocity = direction * Speed();
}

// Without the joystick, keys only turn the tank.
void BTB_ControllerInput::steer() {
    const Vec2 keys = input.stick(), pull = VirtualJoystick->value;
    if (keys.x != 0) keys.x > 0 ? MoveRight() : MoveLeft();
    else if (keys.y != 0) keys.y > 0 ? MoveUp() : MoveDown();
    else Release();

    if (glm::length(pull) <= leastPull) Release();
    else if (std::abs(pull.x) > std::abs(pull.y)) {
        if (std::abs(pull.x) > offset) pull.x > 0 ? MoveRight() : MoveLeft();
    } else if (std::abs(pull.y) > offset) pull.y > 0 ? MoveUp() : MoveDown();
}

}  // namespace shooting::tank_battle
