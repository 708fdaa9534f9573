/*
 * Turns held fingers into the box's motion along four walls. In each frame with control, the box
 * reads the touches, which set a direction or flip it, and then moves along the present wall.
 * Flips, wall detectors and corner detectors all go through Change(), which stores the new wall
 * before it raises the event and calls DoChanger(), because the offset is looked up from the
 * stored wall.
 */
#include "games/jump/speed_box/tunnel.h"

#include <algorithm>

#include "engine/base/smoothing.h"
#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/physics/events.h"
#include "games/jump/speed_box/speed_box.h"
#include "games/jump/speed_box/touches.h"

namespace jump::speed_box {

namespace {
constexpr float flipEvery = 0.2f;  // seconds, while a finger rests in the middle
constexpr float beforeStart = 0.5f;
constexpr float arrived = 0.005f;
constexpr float turnSpeed = 14;  // part of the way left, each second
}  // namespace

// ---- Touches

std::vector<Third> thirdsHeld() {
    // Rounded down, so the right part takes the remaining pixels: at a width of 1000 the middle
    // runs from 333 to below 666.
    const float third = std::floor(screenSize().x / 3);
    std::vector<Third> found;
    for (const Finger& finger : input.held()) {
        const float x = finger.position.x;
        found.push_back(x < third ? Third::left : x < 2 * third ? Third::middle : Third::right);
    }
    return found;
}

// ---- Walls

size_t SpeedBox_ChangerManager::placeOf(SpeedBox_LevelSides side) const {
    const auto found = std::ranges::find(Sides, side, &SpeedBox_SidesInfo::Side);
    // A side that is not listed falls back to the first entry; with an empty list at() then
    // throws.
    return found == Sides.end() ? 0 : size_t(found - Sides.begin());
}

void SpeedBox_ChangerManager::Change(SpeedBox_LevelSides side, bool byFlip, bool smooth) {
    current = placeOf(side);
    SpeedBox_Event::Global.OnChangeSide(side, byFlip);
    SpeedBox_PlayerController::Instance().DoChanger(smooth);
}

void SpeedBox_ChangeDetector::overlapEnter(const Overlap& overlap) {
    // Not smooth: the box is set on the wall at once, which also ends a flip still under way.
    if (overlap.other.tag == "Player") SpeedBox_ChangerManager::Instance().Change(Side, false, false);
}

void SpeedBox_SideLimitDetector::overlapStay(const Overlap& overlap) {
    if (overlap.other.tag != "Player" || !SpeedBox_PlayerController::Instance().CanControll) return;
    auto& walls = SpeedBox_ChangerManager::Instance();
    for (Third third : thirdsHeld()) {
        // Read anew for each finger, since the one before may just have changed the wall.
        const SpeedBox_LevelSides now = walls.CurrentSide().Side;
        if (now == LeftChange && third == Third::right) walls.Change(RightChange, false, false);
        else if (now == RightChange && third == Third::left) walls.Change(LeftChange, false, false);
    }
}

// ---- The box

void SpeedBox_PlayerController::created() {
    SpeedBox_Event& events = SpeedBox_Event::Global;
    events.OnStartPlay.add(*this, [this] {
        CanControll = false;
        // An earlier arrival still waiting would otherwise hand over control too soon.
        arriving.stop();
        arriving = WaitInit();
    });
    events.OnFailGame.add(*this, [this] {
        MoveDirection = 0;
        CanControll = false;
        object().setOn(false);
    });
}

Routine SpeedBox_PlayerController::WaitInit() {
    co_await seconds(beforeStart);
    if (start) {
        start->play("");
        co_await seconds(start->length());
    }
    CanControll = true;
}

Vec3 SpeedBox_PlayerController::across(float value) const {
    Vec3 place = object().position();
    (isVertical(SpeedBox_ChangerManager::Instance().CurrentSide().Side) ? place.y : place.x) = value;
    return place;
}

void SpeedBox_PlayerController::DoChanger(bool smooth) {
    const float offset = SpeedBox_ChangerManager::Instance().CurrentSide().YOffSet;
    // Two crossings at once would pull the box towards different walls.
    crossing.stop();
    if (smooth) crossing = SetYOffSetSmooth(offset);
    else object().setPosition(across(offset));
}

Routine SpeedBox_PlayerController::SetYOffSetSmooth(float value) {
    // Fixed for the whole crossing, with the place along the wall as it was at the start.
    const Vec3 goal = across(value);
    for (;;) {
        object().setPosition(stepTowards(object().position(), goal, frameTime() * FlipLerp));
        if (glm::distance(object().position(), goal) <= arrived) break;  // before the child steers it aside
        co_await nextFrame();
    }
    object().setPosition(goal);
}

void SpeedBox_PlayerController::frame() {
    if (CanControll && SpeedBox_GameManager::Instance().running()) {
        readTouches();
        move();
    } else {
        // The camera leans by this value, so it straightens up while there is no control.
        MoveDirection = 0;
    }
    if (look) {
        const Vec3 stance = SpeedBox_ChangerManager::Instance().CurrentSide().LevelRotation;
        // Capped at the whole way, or a frame longer than 1/14 second would turn past the goal.
        look->setLocalTurn(
            mixRound(look->localTurn(), turnFromAngles(stance), std::min(turnSpeed * frameTime(), 1.0f)));
    }
}

void SpeedBox_PlayerController::readTouches() {
    const std::vector<Third> held = thirdsHeld();
    // Fewer fingers than in the last frame stop the box; one that still holds a side sets the
    // direction again below.
    if (held.size() < std::exchange(fingers, held.size())) MoveDirection = 0;
    for (Third third : held) {
        if (third != Third::middle) {
            MoveDirection = third == Third::left ? -1 : 1;
        } else if (gameTime() > buttonRate) {
            // A finger that rests in the middle thus flips again after 0.2 seconds, not in each
            // frame.
            buttonRate = gameTime() + flipEvery;
            SpeedBox_GameManager::Instance().flipped();
            SpeedBox_ChangerManager::Instance().Flip();
        }
    }
}

void SpeedBox_PlayerController::move() {
    Vec3 place = object().position();
    // MoveSpeed counts per sixtieth of a second: at 2, a frame of 1/60 second gives 2 units, one
    // of 1/30 gives 4.
    const float step = MoveDirection * MoveSpeed * frameTime() * 60;
    // The signs keep right as the box sees it: on the floor +x, then up the right wall, along the
    // ceiling to -x and down the left wall.
    switch (SpeedBox_ChangerManager::Instance().CurrentSide().Side) {
        case SpeedBox_LevelSides::Left:
            place.y -= step;
            break;
        case SpeedBox_LevelSides::Right:
            place.y += step;
            break;
        case SpeedBox_LevelSides::Up:
            place.x -= step;
            break;
        case SpeedBox_LevelSides::Down:
            place.x += step;
            break;
    }
    // Both coordinates are clamped, so an offset across the tunnel beyond these limits would be
    // drawn back too.
    object().setPosition({std::clamp(place.x, HorizontalClamp.x, HorizontalClamp.y),
                          std::clamp(place.y, VerticalClamp.x, VerticalClamp.y), place.z});
}

}  // namespace jump::speed_box
