/*
 * Compares the position of a playing sound with a list of times and hands out the index of each
 * point that it has passed. One call of takePassed gives a single point, and over stays false
 * while a passed point still waits to be taken.
 */
#include "shell/courses/timed_narration.h"

#include <algorithm>

namespace courses {

void TimedNarration::pause() {
    if (!started()) return;
    held = true;
    source->pause();
}

void TimedNarration::resume() {
    // The hold is cleared even if the sound has played out, or over could never become true; only
    // the restart is left out.
    if (std::exchange(held, false) && !playedOut()) source->resume();
}

std::vector<TimedNarration::Pending>::const_iterator TimedNarration::firstPassed() const {
    // Strictly less, so a point at 0 waits until the sound has moved.
    return std::ranges::find_if(pending, [&](const Pending& one) { return one.time < source->position(); });
}

std::optional<size_t> TimedNarration::takePassed() {
    auto passed = firstPassed();
    if (passed == pending.end()) return {};
    size_t index = passed->index;
    pending.erase(passed);
    return index;
}

bool TimedNarration::over() const {
    return started() && !held && playedOut() && firstPassed() == pending.end();
}

float TimedNarration::progress() const {
    return started() && source->clip.length() > 0 ? source->position() / source->clip.length() : 0;
}

}  // namespace courses
