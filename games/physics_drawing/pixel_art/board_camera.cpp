#include "games/physics_drawing/pixel_art/board_camera.h"

#include "engine/ui/pointer_events.h"
#include "games/kit/camera_hand.h"
#include "games/kit/in_world.h"

namespace physics_drawing::pixel_art {
namespace {
constexpr float pullBegins = 32;  // pixels: the tap of an unsteady finger still paints
constexpr float pinchSpeed = 0.125f;
constexpr float wheelStep = 0.12f;  // of the size
constexpr float glideSpeed = 7;
constexpr float arrived = 0.004f;
}  // namespace

P_A_MainCamera::Sight P_A_MainCamera::now() const { return {get<Camera>()->size, flat(object().position())}; }

void P_A_MainCamera::show(Sight sight) {
    get<Camera>()->size = sight.size;
    object().setPosition(sight.place);
}

void P_A_MainCamera::showWhole(float size, Vec2 place) {
    whole = {size, place};
    pulling = pressed = gliding = isDragLocked = false;
    show(whole);
}

void P_A_MainCamera::glideTo(float size, Vec2 place) {
    goal = {std::clamp(size, nearest, whole.size), place};
    gliding = true;
}

bool P_A_MainCamera::touched(const Ref<Object>& what) const {
    const std::vector<Ref<Object>> under = uiUnder(input.pointer.position);
    return !under.empty() && under.front() == what;
}

void P_A_MainCamera::frame() {
    if (input.wheel != 0 && touched(eventHandler))
        zoomBy(-input.wheel * wheelStep * now().size, input.pointer.position);
    pinch();
    pull();
    if (gliding) glide();
}

// What lies between the fingers stays there. On the way out the whole board comes back to its place.
void P_A_MainCamera::zoomBy(float step, Vec2 about) {
    gliding = false;
    const Sight before = now();
    const float size = std::clamp(before.size + step, nearest, whole.size);
    const float room = whole.size - before.size;
    if (size < before.size) {
        const Vec2 fixed = pointInWorld(about);
        show({size, fixed + (before.place - fixed) * (size / before.size)});
    } else {
        show({size, mix(before.place, whole.place, room > 0 ? (size - before.size) / room : 1)});
    }
}

void P_A_MainCamera::pinch() {
    const std::vector<Finger> fingers = fingersDown();
    if (fingers.size() != 2) {
        spread = 0;
        return;
    }
    pulling = pressed = false;
    const float apart = glm::distance(fingers[0].position, fingers[1].position);
    if (spread > 0 && apart != spread)
        zoomBy(frameTime() * (spread - apart) * now().size * pinchSpeed,
               (fingers[0].position + fingers[1].position) / 2.0f);
    spread = apart;
}

void P_A_MainCamera::pull() {
    if (input.pointer.down) {
        pressed = fingersDown().size() < 2 && touched(eventHandler);
        pressedAt = input.pointer.position;
    }
    if (isDragLocked || !(input.pointer.held || input.pointer.up)) pressed = pulling = false;
    if (!pressed) return;
    if (!pulling && glm::distance(input.pointer.position, pressedAt) < pullBegins) return;
    const Vec2 from = pulling ? input.pointer.position - input.pointer.movement : pressedAt;
    pulling = true;
    gliding = false;
    object().setPosition(flat(object().position()) + pointInWorld(from) -
                         pointInWorld(input.pointer.position));
}

void P_A_MainCamera::glide() {
    const Sight from = now();
    const float part = std::clamp(glideSpeed * frameTimeSmooth(), 0.0f, 1.0f);
    gliding = std::abs(from.size - goal.size) + glm::distance(from.place, goal.place) > arrived * goal.size;
    show(gliding ? Sight{mix(from.size, goal.size, part), mix(from.place, goal.place, part)} : goal);
}

}  // namespace physics_drawing::pixel_art
