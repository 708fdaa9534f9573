/*
 * Turns wheel, pinch and one-finger pull into the camera's size and position. The current view is
 * read back from the camera each time; only the two ends are stored, the whole view and the goal
 * of a glide. Each frame takes zoom and pull first, since both cancel a glide, and then either
 * glides on or, with no finger held, checks whether the board has strayed. Showing the whole board
 * must come first, because it sets the limits that the rest works with.
 */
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
// The first limit starts the return, the second is its goal. The goal lies well within the limit,
// so a board that has come back does not set off again. With half 1 and size 0.8, the view may
// stray 0.8 and returns to 0.44.
constexpr float tooNearEdge = 0.25f, wellInside = 0.7f;  // parts of the view, from its middle
}  // namespace

P_A_MainCamera::Sight P_A_MainCamera::now() const { return {get<Camera>()->size, flat(object().position())}; }

void P_A_MainCamera::show(Sight sight) {
    get<Camera>()->size = sight.size;
    object().setPosition(sight.place);
}

void P_A_MainCamera::showWhole(float size, Vec2 place, float boardSize) {
    half = boardSize / 2;
    whole = {size, place};
    pulling = pressed = gliding = isDragLocked = false;
    show(whole);
}

void P_A_MainCamera::glideTo(float size, Vec2 place) {
    // Only the size is clamped here, callers limit the place themselves. The clamp needs nearest
    // to be no larger than whole.size.
    goal = {std::clamp(size, nearest, whole.size), place};
    gliding = true;
}

bool P_A_MainCamera::isFree(Vec2 onScreen) const {
    const std::vector<Ref<Object>> under = uiUnder(onScreen);
    return !under.empty() && under.front() == eventHandler;
}

void P_A_MainCamera::frame() {
    if (input.wheel != 0 && isFree(input.pointer.position))
        zoomBy(-input.wheel * wheelStep * now().size, input.pointer.position);
    // Must run before pull: with two fingers it clears pressed, and pull then does nothing.
    pinch();
    pull();
    if (gliding) glide();
    else if (input.held().empty()) comeBack();
}

// A finger may pull the board wherever it likes. Once it lets go, nobody has to search for it.
void P_A_MainCamera::comeBack() {
    const Sight sight = now();
    const Vec2 rest = whole.place * (sight.size / whole.size);  // what the colours cover counts for nothing
    const Vec2 off = sight.place - rest, most(half - tooNearEdge * sight.size);
    if (glm::all(glm::lessThanEqual(glm::abs(off), most))) return;
    const Vec2 inside(std::max(half - wellInside * sight.size, 0.0f));
    glideTo(sight.size, rest + glm::clamp(off, -inside, inside));
}

// What lies between the fingers stays there. On the way out the whole board comes back to its place.
void P_A_MainCamera::zoomBy(float step, Vec2 about) {
    gliding = false;
    const Sight before = now();
    const float size = std::clamp(before.size + step, nearest, whole.size);
    // The way out that is left. From size 1 to 1.25 with whole at 2, a quarter of it is used, so
    // the place moves a quarter of the way too. At the nearest size an unchanged size gives 0, and
    // the view stays.
    const float room = whole.size - before.size;
    if (size < before.size) {
        const Vec2 fixed = pointInWorld(about);
        show({size, fixed + (before.place - fixed) * (size / before.size)});
    } else {
        show({size, mix(before.place, whole.place, room > 0 ? (size - before.size) / room : 1)});
    }
}

void P_A_MainCamera::pinch() {
    const std::vector<Finger> fingers = input.held();
    // Forgetting the distance makes the first frame of the next pinch only measure, without a
    // jump.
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
        pressed = input.held().size() < 2 && isFree(input.pointer.position);
        pressedAt = input.pointer.position;
    }
    if (isDragLocked || !(input.pointer.held || input.pointer.up)) pressed = pulling = false;
    if (!pressed) return;
    if (!pulling && glm::distance(input.pointer.position, pressedAt) < pullBegins) return;
    // The first step starts where the finger came down, so the board catches up with the pixels
    // held back by the threshold.
    const Vec2 from = pulling ? input.pointer.position - input.pointer.movement : pressedAt;
    pulling = true;
    gliding = false;
    object().setPosition(flat(object().position()) + pointInWorld(from) -
                         pointInWorld(input.pointer.position));
}

void P_A_MainCamera::glide() {
    const Sight from = now();
    // Limited to 1, so that a long frame cannot shoot past the goal.
    const float part = std::clamp(glideSpeed * frameTimeSmooth(), 0.0f, 1.0f);
    gliding = std::abs(from.size - goal.size) + glm::distance(from.place, goal.place) > arrived * goal.size;
    show(gliding ? Sight{mix(from.size, goal.size, part), mix(from.place, goal.place, part)} : goal);
}

}  // namespace physics_drawing::pixel_art
