#include "engine/ui/pointer_events.h"

#include "engine/device/pointer_tracks.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"

namespace {
constexpr float dragBegins = 14;  // pixels: a child's tap is never quite still

using Has = bool HookSet::*;
using Hook = void (Component::*)(const Pointer&);

// One finger or the mouse.
struct Track {
    Pointer pointer;
    bool held = false, dragging = false;
    Ref<Object> clicked, dragged;      // who gets these, as long as nothing comes between
    std::vector<Ref<Object>> entered;  // from the inner ones outward

    void move(Vec2 to);
    void press();
    void drag();
    void release(bool cancelled);
    void enter(const Ref<Object>& under);

    void follow(Vec2 to, bool down, bool up, bool cancelled) {
        move(to);
        if (down && !held) press();
        if (held) drag();
        if (up) release(cancelled);
    }
    void leave() {
        release(true);
        enter(nullptr);
    }
};

PointerTracks<Track> tracks;
Ref<Object> selection;

void tell(const Ref<Object>& to, Has has, Hook hook, const char* name, const Pointer& pointer,
          bool hiddenToo = false) {
    if (!to || to->doomed()) return;
    std::vector<Ref<Component>> parts(to->components().begin(), to->components().end());
    for (auto& part : parts)
        if (part && part->classInfo().hooks.*has && (hiddenToo || part->active()))
            guarded(*part, name, [&] { ((*part).*hook)(pointer); });
}
#define TELL(to, hook, ...) \
    tell(to, &HookSet::hook, &Component::hook, #hook, pointer __VA_OPT__(, ) __VA_ARGS__)

bool hears(const Object& object, Has has) {
    for (const Component* part : object.components())
        if (part->on() && part->classInfo().hooks.*has) return true;
    return false;
}

Ref<Object> nearest(const Ref<Object>& from, std::initializer_list<Has> kinds) {
    for (Object* at = from.get(); at; at = at->parent().get())
        for (Has has : kinds)
            if (hears(*at, has)) return at;
    return {};
}

// Touchable graphics at a point, the lowest first.
struct Finder {
    Ray ray;
    std::vector<Ref<Object>> found;

    bool at(const Component& part) const {
        const Object& object = part.object();
        std::optional<Vec2> place = crossing(object, ray);
        return place && object.rectangle() && object.rectangle()->area().contains(*place);
    }
    void graphic(Graphic& graphic, const Sight& sight) {
        const Object& object = graphic.object();
        if (!graphic.touchable || !sight.touchable || object.doomed() || !at(graphic)) return;
        if (found.empty() || found.back() != object) found.emplace_back(graphic.object());
    }
    void thing(Drawn&, const Sight&) const {}
    bool enter(RectMask& clip) const { return at(clip); }
    void leave(RectMask&) const {}
};

void Track::move(Vec2 to) {
    pointer.movement = to - pointer.position;
    pointer.position = to;
    std::vector<Ref<Object>> all = uiUnder(to);
    enter(all.empty() ? nullptr : all.front());
}

void Track::enter(const Ref<Object>& under) {
    pointer.under = under;
    std::vector<Ref<Object>> now;
    for (Object* at = under.get(); at; at = at->parent().get())
        if (hears(*at, &HookSet::pointerEnter) || hears(*at, &HookSet::pointerExit)) now.emplace_back(at);
    if (now == entered) return;
    std::vector<Ref<Object>> before = std::move(entered);
    entered = now;
    for (auto& object : before)
        if (std::find(now.begin(), now.end(), object) == now.end()) TELL(object, pointerExit);
    for (auto& object : now)
        if (std::find(before.begin(), before.end(), object) == before.end()) TELL(object, pointerEnter);
}

void Track::press() {
    held = true;
    dragging = false;
    pointer.movement = {0, 0};
    pointer.pressPosition = pointer.position;
    Ref<Object> under = pointer.under;

    Ref<Control> control = under ? under->getAbove<Control>() : nullptr;
    if (control && !control->canUse()) control = nullptr;
    select(control ? Ref<Object>(control->object()) : nullptr);

    clicked = nearest(under, {&HookSet::pointerClick});
    dragged = nearest(under, {&HookSet::drag, &HookSet::dragBegin, &HookSet::dragEnd});
    if (Ref<ScrollView> view = dragged ? dragged->get<ScrollView>() : nullptr) view->stop();
    pointer.pressed = nearest(under, {&HookSet::pointerDown});
    if (!pointer.pressed) pointer.pressed = clicked;
    if (!pointer.pressed) pointer.pressed = nearest(under, {&HookSet::pointerUp});
    TELL(pointer.pressed, pointerDown);
}

void Track::drag() {
    if (!dragged) return;
    if (!dragging) {
        if (glm::distance(pointer.position, pointer.pressPosition) < dragBegins) return;
        dragging = true;
        if (pointer.pressed != dragged) {
            Ref<Object> lost = pointer.pressed;
            clicked = pointer.pressed = nullptr;
            TELL(lost, pointerUp, true);
        }
        TELL(dragged, dragBegin);
    }
    if (pointer.movement != Vec2(0)) TELL(dragged, drag);
}

void Track::release(bool cancelled) {
    if (!held) return;
    held = false;
    // What was hidden under the finger hears the end too, or it would wait for it for ever.
    TELL(pointer.pressed, pointerUp, true);
    if (!cancelled && clicked && nearest(pointer.under, {&HookSet::pointerClick}) == clicked)
        TELL(clicked, pointerClick);
    if (dragging) TELL(dragged, dragEnd, true);
    dragging = false;
    pointer.pressed = clicked = dragged = nullptr;
}

void tellPointers() {
    tracks.follow();
    const Track* mouse = input.wheel != 0 ? tracks.find(Pointer::mouse) : nullptr;
    if (mouse && mouse->pointer.under)
        if (Ref<ScrollView> view = mouse->pointer.under->getAbove<ScrollView>()) view->turnWheel(input.wheel);
}

PhaseHook events(Phase::uiEvents, 0, tellPointers);
[[maybe_unused]] const bool shielding = (
    uiShields = [](Vec2 point) { return overUi(point); }, true);
}  // namespace

std::vector<Ref<Object>> uiUnder(Vec2 screenPoint) {
    Finder finder;
    for (auto& canvas : shownCanvases()) {
        finder.ray = canvas->ray(screenPoint);
        walk(canvas->object(), {}, finder);
    }
    std::reverse(finder.found.begin(), finder.found.end());
    return std::move(finder.found);
}

bool overUi(Vec2 screenPoint, const Ref<Object>& except) {
    for (auto& object : uiUnder(screenPoint))
        if (object != except) return true;
    return false;
}

bool overButton(Vec2 screenPoint) {
    for (auto& object : uiUnder(screenPoint))
        if (object->getAbove<Button>()) return true;
    return false;
}

Ref<Object> selectedControl() { return selection; }

void select(Ref<Object> control) {
    if (selection == control) return;
    Ref<Object> before = selection;
    selection = control;
    if (Ref<Control> left = before ? before->get<Control>() : nullptr) left->deselected();
    if (Ref<Control> now = control ? control->get<Control>() : nullptr) now->selected();
}

void releasePointers() {
    tracks.each([](Track& track) { track.release(true); });
}
