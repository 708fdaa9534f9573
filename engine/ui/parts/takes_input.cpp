#include "engine/ui/parts/takes_input.h"

#include "engine/device/leading_finger.h"
#include "engine/world/pch.h"
#include "engine/world/time.h"

FIELDS_HERE(TakesInput)

namespace {
std::vector<Ref<TakesInput>> pages;
bool taken = false;  // in this frame; it stays so for the tap that closes the page

void withhold() {
    std::erase_if(pages, [](const Ref<TakesInput>& page) { return !page || !page->active(); });
    taken |= !pages.empty();
    if (taken) input.withhold();
}

// ---- Second taps

constexpr double doubleTap = 0.4, longest = 1;  // seconds: between two taps, and for a child who taps on
constexpr double longestTap = 0.2;
constexpr float samePlace = 150;
constexpr float longFrame = 0.1f;  // a scene is loaded: the second tap may have waited for that

struct Tap {
    double time = -longest;
    Vec2 place{0};
    bool forFormerPage = false;
};
Tap lastTap, tapBefore;
double tapClock = 0, pageTurned = 0;
bool ignored = false;  // the tap of this frame

bool isSecond() {
    return lastTap.time - tapBefore.time < doubleTap &&
           glm::distance(lastTap.place, tapBefore.place) < samePlace;
}

void followTaps() {
    tapClock += std::min(frameTimeReal(), longFrame);
    const auto& pointer = input.pointer;
    if (pointer.down) {
        tapBefore = std::exchange(lastTap, {tapClock, pointer.position});
        ignored = tapBefore.forFormerPage && isSecond() && tapClock - pageTurned < longest;
        lastTap.forFormerPage = ignored;
    } else if (!pointer.held && !pointer.up) {
        ignored = false;
    } else if (ignored && pointer.held && tapClock - lastTap.time > longestTap) {
        // The child steers: for the game the touch begins now.
        ignored = false;
        input.pointer.down = true;
        for (Finger& finger : input.fingers)
            if (finger.phase < Finger::ended && !rests(finger.id)) finger.phase = Finger::began;
    }
    if (ignored) input.withhold();
}

PhaseHook beforeSteps(Phase::input, 100, [] {
    taken = false;
    followTaps();
    withhold();
});
PhaseHook beforeControls(Phase::uiEvents, -100, [] {
    if (!ignored) input.giveBack();
});
PhaseHook afterControls(Phase::uiEvents, 100, withhold);
PhaseHook afterFrame(Phase::layout, -1000, [] { input.giveBack(); });
}  // namespace

void TakesInput::enabled() { pages.emplace_back(this); }

void ignoreSecondTap() {
    pageTurned = tapClock;
    lastTap.forFormerPage = true;
    if (!input.real().pointer.down || !isSecond()) return;
    ignored = true;  // it came while the scene was loaded
    input.withhold();
}
