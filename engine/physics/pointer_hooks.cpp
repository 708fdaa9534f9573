#include "engine/physics/pointer_hooks.h"

#include "engine/device/pointer_tracks.h"
#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/physics/search3d.h"
#include "engine/world/world.h"

FIELDS_HERE(BehindUi)

namespace {
using Has = bool HookSet::*;
using Hook = void (Component::*)(const Pointer&);

bool hears(const Object& object, Has has) {
    for (const Component* part : object.components())
        if (part->on() && part->classInfo().hooks.*has) return true;
    return false;
}

Ref<Object> nearest(const Ref<Object>& from, Has has) {
    for (Object* at = from.get(); at; at = at->parent().get())
        if (hears(*at, has)) return at;
    return {};
}

// One finger or the mouse.
struct Track {
    Pointer pointer;
    bool held = false;
    Ref<Object> entered, pressed, clicked, dragged;

    void tell(const Ref<Object>& to, Has has, Hook hook, const char* name) const {
        if (!to || to->doomed()) return;
        for (auto& part : std::vector<Ref<Component>>(to->components().begin(), to->components().end()))
            if (part && part->on() && part->classInfo().hooks.*has)
                guarded(*part, name, [&] { ((*part).*hook)(pointer); });
    }
#define TELL(to, hook) tell(to, &HookSet::hook, &Component::hook, #hook)

    void move(Vec2 to) {
        pointer.movement = to - pointer.position;
        pointer.position = to;
        Ref<AnyCollider> collider = colliderUnder(to);
        Ref<Object> under = collider ? Ref<Object>(collider->object()) : nullptr;
        if (under && uiShields(to) && !under->getAbove<BehindUi>()) under = nullptr;
        if (pointer.under != under) {
            Ref<Object> before = std::exchange(entered, under);
            pointer.under = under;
            if (before) TELL(nearest(before, &HookSet::pointerExit), pointerExit);
            TELL(nearest(under, &HookSet::pointerEnter), pointerEnter);
        }
        TELL(nearest(under, &HookSet::pointerOver), pointerOver);
    }
    void press() {
        held = true;
        pointer.pressPosition = pointer.position;
        clicked = nearest(pointer.under, &HookSet::pointerClick);
        dragged = nearest(pointer.under, &HookSet::drag);
        pressed = nearest(pointer.under, &HookSet::pointerUp);
        pointer.pressed = pointer.under;
        TELL(nearest(pointer.under, &HookSet::pointerDown), pointerDown);
    }
    void release(bool cancelled) {
        if (!held) return;
        held = false;
        TELL(pressed, pointerUp);
        if (!cancelled && clicked && nearest(pointer.under, &HookSet::pointerClick) == clicked)
            TELL(clicked, pointerClick);
        pressed = clicked = dragged = pointer.pressed = nullptr;
    }
    void follow(Vec2 to, bool down, bool up, bool cancelled) {
        move(to);
        if (held) TELL(dragged, drag);
        if (down && !held) press();
        if (up) release(cancelled);
    }
    void leave() {
        release(true);
        TELL(nearest(entered, &HookSet::pointerExit), pointerExit);
    }
};
PointerTracks<Track> tracks;

PhaseHook events(Phase::colliderEvents, 0, [] { tracks.follow(); });
}  // namespace

Ref<AnyCollider> colliderUnder(Vec2 screenPoint) {
    if (Ref<Collider> found = colliderAt(screenPoint, {.onScreen = true})) return found;
    std::vector<Camera*> cameras = shownCameras();
    for (size_t i = cameras.size(); i-- > 0;) {
        const Camera& camera = *cameras[i];
        Vec2 part = screenPoint / screenSize();
        if (camera.pictureSize != Vec2(0) || part.x < camera.part.x || part.y < camera.part.y ||
            part.x > camera.part.z || part.y > camera.part.w)
            continue;
        ColliderSearch search;
        for (int layer = 0; layer < 32; layer++)
            if (!camera.seesLayer(layer)) search.layers &= ~(1u << layer);
        Ray ray = camera.ray(screenPoint);
        std::vector<Ref<Collider>> flats = collidersUnder(ray, search);
        std::optional<CastHit3D> solid = castRay(ray, camera.far, search);
        if (flats.empty() && !solid) continue;
        if (flats.empty()) return solid->collider;
        float depth = (flats[0]->object().position().z - ray.from.z) / ray.along.z;
        if (solid && solid->distance < depth) return solid->collider;
        return flats[0];
    }
    return {};
}
