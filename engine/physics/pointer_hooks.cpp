/*
 * Turns the movement and buttons of each pointer into events for objects with colliders. Once a
 * frame, each track finds the collider under its pointer, tells exit, enter and over, then carries
 * on a drag, and only then handles a press or a release. An event goes to the nearest object
 * upward that hears it, and a press remembers its hearers so that the release reaches them
 * wherever the pointer has gone.
 */
#include "engine/physics/pointer_hooks.h"

#include "engine/device/pointer_hearing.h"
#include "engine/device/pointer_tracks.h"
#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/physics/search3d.h"
#include "engine/world/world.h"

FIELDS_HERE(BehindUi)

namespace {
namespace hooks = pointerHooks;
using hooks::nearest;

// One pointer's state. What lies under it changes with every move, while pressed, clicked and
// holding are fixed by the press and cleared together by the release.
struct Track : PointerTrack {
    Ref<Object> entered, pressed;
    Ref<Object> holding;  // hears drag alone: in every frame of the press

    void move(Vec2 to) {
        place(to);
        Ref<AnyCollider> collider = colliderUnder(to);
        Ref<Object> under = collider ? Ref<Object>(collider->object()) : nullptr;
        // A shielded object counts as nothing under the pointer, so it hears an exit when the UI
        // comes between.
        if (under && uiShields(to) && !under->getAbove<BehindUi>()) under = nullptr;
        if (pointer.under != under) {
            Ref<Object> before = std::exchange(entered, under);
            // Set before the events are told, so hearers of exit and enter already see the new
            // object.
            pointer.under = under;
            hooks::exit.tell(nearest(before, {hooks::exit}), pointer, true);
            hooks::enter.tell(nearest(under, {hooks::enter}), pointer);
        }
        hooks::over.tell(nearest(under, {hooks::over}), pointer);
    }
    // With lay the pointer was already down when it came, and such a press never becomes a click.
    // Down is told last, when the whole state of the press is in place.
    void press(bool lay) {
        held = true;
        pointer.lay = lay;
        pointer.cancelled = false;
        pointer.pressPosition = pointer.position;
        clicked = lay ? nullptr : nearest(pointer.under, {hooks::click});
        pressed = nearest(pointer.under, {hooks::up});
        dragging.press(pointer.under);
        Ref<Object> taker = dragging.taker();
        // A taker without dragBegin and dragEnd has no use for a beginning, so it is served
        // directly by follow().
        if (taker && !hooks::dragBegin.heardBy(*taker) && !hooks::dragEnd.heardBy(*taker)) holding = taker;
        pointer.pressed = pointer.under;
        hooks::down.tell(nearest(pointer.under, {hooks::down}), pointer);
    }
    void release(bool cancelled) {
        // Makes a second release, or leaving without a press, do nothing.
        if (!held) return;
        held = false;
        pointer.cancelled = cancelled;
        hooks::up.tell(pressed, pointer, true);
        // A click needs the same hearer at both ends; sliding between two children of one hearer
        // still counts.
        if (!cancelled && clicked && nearest(pointer.under, {hooks::click}) == clicked)
            hooks::click.tell(clicked, pointer);
        dragging.release(pointer);
        pressed = clicked = holding = pointer.pressed = nullptr;
    }
    void follow(Vec2 to, bool down, bool up, bool cancelled) {
        move(to);
        // Comes before the press is handled, so the frame of the press has no drag and the frame
        // of the release still has one.
        if (holding) hooks::drag.tell(holding, pointer);
        else if (held) dragging.follow(pointer);
        if (down && !held) press(false);
        else if (isNew && !up && hooks::isHeldToSteer(pointer.under)) press(true);
        // Not an else: a pointer that goes down and up within one frame is pressed and released
        // here.
        if (up) release(cancelled);
    }
    void leave() {
        // A pointer that disappears while held ends its press as cancelled, so there is an up but
        // no click.
        release(true);
        hooks::exit.tell(nearest(entered, {hooks::exit}), pointer, true);
    }
};
PointerTracks<Track> tracks;

PhaseHook events(Phase::colliderEvents, 0, [] { tracks.follow(); });
PhaseHook anew(Phase::sceneLoaded, 0, [] { tracks.letGo(); });
}  // namespace

Ref<AnyCollider> colliderUnder(Vec2 screenPoint) {
    // Colliders on the screen win over whatever the cameras show.
    if (Ref<Collider> found = colliderAt(screenPoint, {.onScreen = true})) return found;
    std::vector<Camera*> cameras = shownCameras();
    // From the last camera to the first; the first one that finds a collider decides.
    for (size_t i = cameras.size(); i-- > 0;) {
        const Camera& camera = *cameras[i];
        Vec2 part = screenPoint / screenSize();
        if (camera.pictureSize != Vec2(0) || part.x < camera.part.x || part.y < camera.part.y ||
            part.x > camera.part.z || part.y > camera.part.w)
            continue;
        ColliderSearch search;
        // Clears the bit of each layer the camera does not see: for layer 2 that is the value 4.
        for (int layer = 0; layer < 32; layer++)
            if (!camera.seesLayer(layer)) search.layers &= ~(1u << layer);
        Ray ray = camera.ray(screenPoint);
        std::vector<Ref<Collider>> flats = collidersUnder(ray, search);
        std::optional<CastHit3D> solid = castRay(ray, camera.far, search);
        if (flats.empty() && !solid) continue;
        if (flats.empty()) return solid->collider;
        // How far along the ray the flat collider's plane lies, to compare with the solid hit.
        // From z = -10 straight ahead, a flat one at 5 is 15 away, so a solid hit at 9 wins. At
        // equal distance the flat one is taken.
        float depth = (flats[0]->object().position().z - ray.from.z) / ray.along.z;
        if (solid && solid->distance < depth) return solid->collider;
        return flats[0];
    }
    return {};
}
