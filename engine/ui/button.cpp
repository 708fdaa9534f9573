/*
 * Lets a click press a button only while neither the control nor an opacity group above it forbids
 * it.
 */
#include "engine/ui/button.h"

FIELDS_HERE(Control)
FIELDS_HERE(Button)

bool Control::canUse() const {
    if (!usable || !active()) return false;
    // Starts at the control's own object. A group with alone set still has its say, then cuts off
    // those above.
    for (const Object* at = &object(); at; at = at->parent().get()) {
        Ref<OpacityGroup> group = at->get<OpacityGroup>();
        if (!group || !group->on()) continue;
        if (!group->usable) return false;
        if (group->alone) break;
    }
    return true;
}

void Button::pointerClick(const Pointer&) {
    if (canUse()) press();
}
