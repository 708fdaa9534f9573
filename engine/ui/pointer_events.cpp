#include "engine/ui/pointer_events.h"

#include "engine/device/pointer_hearing.h"
#include "engine/device/pointer_tracks.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/parts/first_look.h"
#include "engine/ui/parts/takes_input.h"
#include "engine/ui/scroll_view.h"
#include "engine/world/newcomers.h"

namespace {
namespace hooks = pointerHooks;
using hooks::nearest;

struct Track : PointerTrack {
    std::vector<Ref<Object>> entered;  // from the inner ones outward

    void move(Vec2 to);
    void press(bool lay);
    bool layHere() const;
    void drag();
    void release(bool cancelled);
    void enter(const Ref<Object>& under);

    void follow(Vec2 to, bool down, bool up, bool cancelled) {
        move(to);
        if (pointer.pressed && !pointer.pressed->shown()) release(true);
        if (down && !held) press(false);
        else if (!up && !pointer.pressed && layHere()) press(true);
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
    place(to);
    std::vector<Ref<Object>> all = uiUnder(to);
    enter(all.empty() ? nullptr : all.front());
}

void Track::enter(const Ref<Object>& under) {
    pointer.under = under;
    std::vector<Ref<Object>> now;
    for (Object* at = under.get(); at; at = at->parent().get())
        if (hooks::enter.heardBy(*at) || hooks::exit.heardBy(*at)) now.emplace_back(at);
    if (now == entered) return;
    std::vector<Ref<Object>> before = std::move(entered);
    entered = now;
    for (auto& object : before)
        if (std::find(now.begin(), now.end(), object) == now.end()) hooks::exit.tell(object, pointer);
    for (auto& object : now)
        if (std::find(before.begin(), before.end(), object) == before.end())
            hooks::enter.tell(object, pointer);
}

// Before what is under it came into view, or a page over that closed.
bool Track::layHere() const {
    return hooks::isHeldToSteer(pointer.under) && (isNew || inViewFor(*pointer.under) <= frameTimeReal());
}

void Track::press(bool lay) {
    held = true;
    pointer.lay = lay;
    pointer.cancelled = false;
    pointer.movement = {0, 0};
    pointer.pressPosition = pointer.position;
    Ref<Object> under = pointer.under;

    dragging.press(under);
    const Ref<Object>& dragged = dragging.taker();
    if (Ref<ScrollView> view = dragged ? dragged->get<ScrollView>() : nullptr) view->stop();
    Ref<Object> taker = nearest(under, {hooks::down, hooks::click, hooks::up});
    if (taker && !takesPress(*taker)) return;

    Ref<Control> control = under ? under->getAbove<Control>() : nullptr;
    if (control && !control->canUse()) control = nullptr;
    select(control ? Ref<Object>(control->object()) : nullptr);

    clicked = lay ? nullptr : nearest(under, {hooks::click});
    pointer.pressed = nearest(under, {hooks::down});
    if (!pointer.pressed) pointer.pressed = clicked;
    if (!pointer.pressed) pointer.pressed = nearest(under, {hooks::up});
    hooks::down.tell(pointer.pressed, pointer);
}

void Track::drag() {
    if (dragging.isAboutToBegin(pointer) && pointer.pressed != dragging.taker()) {
        Ref<Object> lost = pointer.pressed;
        clicked = pointer.pressed = nullptr;
        pointer.cancelled = true;
        hooks::up.tell(lost, pointer, true);
        pointer.cancelled = false;
    }
    dragging.follow(pointer);
}

void Track::release(bool cancelled) {
    if (!held) return;
    held = false;
    pointer.cancelled = cancelled;
    hooks::up.tell(pointer.pressed, pointer, true);
    if (!cancelled && clicked && nearest(pointer.under, {hooks::click}) == clicked)
        hooks::click.tell(clicked, pointer);
    dragging.release(pointer);
    pointer.pressed = clicked = nullptr;
}

void tellPointers() {
    static bool wasCovered = false;
    if (std::exchange(wasCovered, gameIsCovered()) != gameIsCovered()) tracks.letGo();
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

bool takesPress(const Object& object) {
    const Ref<FirstLook> page = object.getAbove<FirstLook>();
    return inViewFor(object) >= (page ? page->seconds : timeToSee ? timeToSee(object) : 0);
}

Ref<Object> selectedControl() { return selection; }

void select(Ref<Object> control) {
    if (selection == control) return;
    Ref<Object> before = selection;
    selection = control;
    if (Ref<Control> left = before ? before->get<Control>() : nullptr) left->deselected();
    if (Ref<Control> now = control ? control->get<Control>() : nullptr) now->selected();
}
