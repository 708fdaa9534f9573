#include "engine/world/component.h"

#include "engine/world/world_parts.h"

Component::~Component() = default;

bool Component::active() const { return switchedOn && owner->isShown; }

bool Component::doomed() const { return isDoomed || owner->doomed(); }

void Component::setOn(bool on) {
    if (switchedOn == on) return;
    switchedOn = on;
    if (on && owner->isShown && createDone) worldParts().enable(*this);
    else if (!on) worldParts().disable(*this);
}

void Component::stopRoutines() { stopRoutinesOf(*this); }
