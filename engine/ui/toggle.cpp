#include "engine/ui/toggle.h"

FIELDS_HERE(Toggle)
FIELDS_HERE(ToggleGroup)

void Toggle::set(bool on) { change(on, true); }
void Toggle::setSilently(bool on) { change(on, false); }

void Toggle::change(bool on, bool tell) {
    if (checked == on) return;
    if (!on && group && !group->allowNone && active() && group->checked() == this) return;
    Ref<Toggle> self = *this;  // a listener may destroy it at once
    checked = on;
    showMark();
    if (on && group && active()) {
        for (auto& mate : std::vector(group->members)) {
            if (!mate || mate == this || !mate->checked) continue;
            mate->checked = false;
            mate->showMark();
            if (tell) mate->onChange(false);
        }
    }
    if (tell && self) onChange(on);
}

void Toggle::enabled() {
    if (!group) return;
    std::erase_if(group->members, [&](auto& mate) { return !mate || mate == this; });
    // Of two that a scene has turned on, the first one stays.
    if (Ref<Toggle> first = group->checked(); first && checked) {
        checked = false;
        showMark();
    }
    group->members.emplace_back(*this);
}

void Toggle::showMark() {
    if (mark) mark->setOn(checked);
    if (markOff) markOff->setOn(!checked);
}

void Toggle::pointerClick(const Pointer&) {
    if (canUse()) flip();
}

Ref<Toggle> ToggleGroup::checked() const {
    for (auto& member : members)
        if (member && member->active() && member->checked) return member;
    return {};
}
