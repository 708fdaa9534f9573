#include "engine/device/pointer_hearing.h"

#include "engine/world/world.h"

namespace {
constexpr float dragBegins = 14;  // pixels: a child's tap is never quite still
}

bool PointerHook::heardBy(const Object& object) const {
    for (const Component* part : object.components())
        if (part->on() && part->classInfo().hooks.*has) return true;
    return false;
}

void PointerHook::tell(const Ref<Object>& to, const Pointer& pointer, bool hiddenToo) const {
    if (!to || to->doomed()) return;
    for (auto& part : std::vector<Ref<Component>>(to->components().begin(), to->components().end()))
        if (part && part->classInfo().hooks.*has && (hiddenToo || part->active()))
            guarded(*part, name, [&] { ((*part).*call)(pointer); });
}

Ref<Object> pointerHooks::nearest(const Ref<Object>& from, std::initializer_list<PointerHook> hooks) {
    for (Object* at = from.get(); at; at = at->parent().get())
        for (const PointerHook& hook : hooks)
            if (hook.heardBy(*at)) return at;
    return {};
}

bool pointerHooks::isHeldToSteer(const Ref<Object>& under) {
    const Ref<Object> taker = nearest(under, {down});
    return taker && std::ranges::any_of(taker->components(), [](const Component* part) {
               return part->on() && dynamic_cast<const HeldToSteer*>(part);
           });
}

void PointerDrag::press(const Ref<Object>& under) {
    using namespace pointerHooks;
    dragged = nearest(under, {drag, dragBegin, dragEnd});
    begun = false;
}

bool PointerDrag::isAboutToBegin(const Pointer& pointer) const {
    return dragged && !begun && glm::distance(pointer.position, pointer.pressPosition) >= dragBegins;
}

void PointerDrag::follow(const Pointer& pointer) {
    if (isAboutToBegin(pointer)) {
        begun = true;
        pointerHooks::dragBegin.tell(dragged, pointer);
    }
    if (begun && pointer.movement != Vec2(0)) pointerHooks::drag.tell(dragged, pointer);
}

void PointerDrag::release(const Pointer& pointer) {
    Ref<Object> last = std::exchange(dragged, nullptr);
    if (std::exchange(begun, false)) pointerHooks::dragEnd.tell(last, pointer, true);
}
