#include "engine/ui/parts/takes_input.h"

#include "engine/device/input.h"
#include "engine/ui/button.h"
#include "engine/ui/pointer_events.h"
#include "engine/world/pch.h"

FIELDS_HERE(TakesInput)

namespace {
std::vector<Ref<TakesInput>> pages;
bool covered = false;  // also by a page that closes in this frame: the game must not see the tap or key

void lookForPages() {
    std::erase_if(pages, [](const Ref<TakesInput>& page) { return !page || !page->active(); });
    covered |= !pages.empty();
    input.cover(covered);
}

// ---- Second taps

constexpr double doubleTap = 0.4, longest = 1;  // seconds: between two taps, and for a child who taps on
constexpr float samePlace = 150;
constexpr float longFrame = 0.1f;  // a scene is loaded: the second tap may have waited for that

struct Tap {
    double time = -longest, first = -longest;
    Vec2 place{0};
    Ref<Button> button;
    bool turnedPage = false;
};
Tap lastTap;
double tapClock = 0;

// The button went with its page, or another page lies over it. One that goes alone is a piece in play, and
// there every tap counts.
bool turnedPage(const Tap& tap) {
    if (tap.turnedPage || !tap.button) return tap.turnedPage;
    const Ref<Object> page = tap.button->object().parent();
    if (!tap.button->object().on() && page && page->shown()) return false;
    const std::vector<Ref<Object>> under = uiUnder(tap.place);
    const auto found = std::ranges::find_if(
        under, [&](const Ref<Object>& one) { return one->isBelow(tap.button->object()); });
    return !tap.button->object().shown() || (found != under.begin() && found != under.end());
}

PressOwner ownerOf(Vec2 place) {
    const std::vector<Ref<Object>> under = uiUnder(place);
    Tap tap{tapClock, tapClock, place, under.empty() ? Ref<Button>() : under[0]->getAbove<Button>()};
    const bool isSecond = tapClock - lastTap.time < doubleTap && tapClock - lastTap.first < longest &&
                          glm::distance(place, lastTap.place) < samePlace && turnedPage(lastTap);
    if (isSecond) tap.first = lastTap.first, tap.turnedPage = true;
    lastTap = tap;
    return isSecond ? PressOwner::nobody : tap.button ? PressOwner::button : PressOwner::game;
}
[[maybe_unused]] const bool told = (ownerOfPress = ownerOf, true);

PhaseHook beforeInput(Phase::input, -100, [] {
    tapClock += std::min(frameTimeReal(), longFrame);
    covered = false;
    lookForPages();
});
PhaseHook beforeControls(Phase::uiEvents, -100, [] { input.showAll(); });
PhaseHook afterControls(Phase::uiEvents, 100, [] {
    lookForPages();
    input.showGame();
});
PhaseHook afterLoad(Phase::sceneLoaded, 0, ignoreSecondTap);
}  // namespace

void TakesInput::enabled() { pages.emplace_back(this); }

bool gameIsCovered() { return covered; }

void ignoreSecondTap() { lastTap.turnedPage = true; }
