#include "engine/ui/parts/takes_input.h"

#include "engine/device/input.h"
#include "engine/world/pch.h"

FIELDS_HERE(TakesInput)

namespace {
std::vector<Ref<TakesInput>> pages;
bool taken = false;  // in this frame; it stays so for the tap that closes the page

void withhold() {
    std::erase_if(pages, [](const Ref<TakesInput>& page) { return !page || !page->active(); });
    taken |= !pages.empty();
    if (taken) input.withhold();
}

PhaseHook beforeSteps(Phase::input, 100, [] {
    taken = false;
    withhold();
});
PhaseHook beforeControls(Phase::uiEvents, -100, [] { input.giveBack(); });
PhaseHook afterControls(Phase::uiEvents, 100, withhold);
PhaseHook afterFrame(Phase::layout, -1000, [] { input.giveBack(); });
}  // namespace

void TakesInput::enabled() { pages.emplace_back(this); }
