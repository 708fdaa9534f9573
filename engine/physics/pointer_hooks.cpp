#include "engine/physics/pointer_hooks.h"

#include "engine/device/input.h"
#include "engine/device/pointer.h"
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
    bool held = false, seen = false;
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
        seen = true;
        move(to);
        if (held) TELL(dragged, drag);
        if (down && !held) press();
        if (up) release(cancelled);
    }
};
std::vector<std::unique_ptr<Track>> tracks;
bool mouseLives = true;  // off after a touch, until a mouse moves

Track& trackOf(int id, Vec2 position) {
    for (auto& track : tracks)
        if (track->pointer.id == id) return *track;
    tracks.push_back(std::make_unique<Track>());
    tracks.back()->pointer.id = id;
    tracks.back()->pointer.position = position;
    return *tracks.back();
}

PhaseHook events(Phase::colliderEvents, 0, [] {
    for (auto& track : tracks) track->seen = false;
    const auto& mouse = input.pointer;
    mouseLives = input.fingers.empty() && (mouseLives || mouse.movement != Vec2(0) || mouse.down);
    if (mouseLives)
        trackOf(Pointer::mouse, mouse.position)
            .follow(mouse.position, mouse.down, mouse.up || !mouse.held, false);
    for (const Finger& finger : std::vector(input.fingers)) {
        Track& track = trackOf(finger.id, finger.position);
        track.follow(finger.position, finger.phase == Finger::began, finger.phase >= Finger::ended,
                     finger.phase == Finger::cancelled);
        if (finger.phase >= Finger::ended) track.seen = false;
    }
    for (size_t i = tracks.size(); i-- > 0;) {
        if (tracks[i]->seen) continue;
        std::unique_ptr<Track> gone = std::move(tracks[i]);
        tracks.erase(tracks.begin() + long(i));
        gone->release(true);
        gone->TELL(nearest(gone->entered, &HookSet::pointerExit), pointerExit);
    }
});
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
