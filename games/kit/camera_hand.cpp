#include "games/kit/camera_hand.h"

#include "engine/device/input.h"

namespace {
constexpr float pinchFactor = 0.01f;  // units for each pixel
constexpr float wheelStep = 0.2f;     // units for each notch
constexpr float buttonSpeed = 5;      // units a second
constexpr float flingLength = 5;      // times the last movement
}  // namespace

void CameraHand::started() {
    firstSize = sizeGoal = get<Camera>()->size;
    goal = flat(object().position());
}

void CameraHand::disabled() {
    pulling = pinched = false;
    held = 0;
}

Vec2 CameraHand::fromMiddle(Vec2 screenPoint) const {
    return flat(get<Camera>()->fromScreen(deep(screenPoint)) - object().position());
}

void CameraHand::frame() {
    zoom();
    pull();
}

void CameraHand::zoom() {
    if (pointerInArea) sizeGoal -= input.wheel * wheelStep;
    const std::vector<Finger> fingers = input.held();
    if (fingers.size() < 2 || !pointerInArea) {
        spread = 0;
        return;
    }
    const float now = glm::distance(fingers[0].position, fingers[1].position);
    if (spread > 0) sizeGoal += (spread - now) * pinchFactor;
    spread = now;
    pulling = false;
    pinched = true;
}

void CameraHand::pull() {
    const std::vector<Finger> fingers = input.held();
    if (fingers.size() > 1) return;
    if (fingers.empty()) pinched = false;
    const Vec2 now = fromMiddle(fingers.empty() ? input.pointer.position : fingers[0].position);
    const bool left = leftButton && (input.pointer.held || !fingers.empty());
    // The finger that a pinch leaves behind pulls from where it is, once it moves.
    const bool taken = pinched ? left && fingers[0].phase == Finger::moved
                               : (leftButton && input.pointer.down) || (rightButton && input.mouse(1).down);
    if (taken && pointerInArea) {
        pinched = false;
        pulling = true;
        pace = 1;
        pointer = now;
        movement = Vec2(0);
        goal = flat(object().position());
    }
    if (!pulling) return;
    if (!left && !(rightButton && input.mouse(1).held)) {
        pulling = false;
        pace = 0.5f;
        goal -= movement * flingLength;
    } else if (pointerInArea) {
        movement = now - pointer;
        pointer = now;
        goal -= movement;
    }
}

void CameraHand::lateFrame() {
    Camera& camera = *get<Camera>();
    sizeGoal = std::clamp(sizeGoal + held * buttonSpeed * frameTime(), cameraScope.x, cameraScope.y);
    const auto share = [](float speed) { return std::clamp(speed * frameTimeSmooth(), 0.0f, 1.0f); };
    camera.size += (sizeGoal - camera.size) * share(zoomSpeed);

    const float room = std::abs(firstSize - sizeGoal);
    const Vec2 most(room * camera.aspect(), room);
    const Vec2 here = flat(object().position());
    const Vec2 next = glm::clamp(here + (goal - here) * share(speed * pace), -most, most);
    // Pulling on at an edge is forgotten, or the way back would begin late.
    for (int axis : {0, 1})
        if (std::abs(next[axis]) == most[axis]) goal[axis] = next[axis];
    object().setPosition(next);
}
