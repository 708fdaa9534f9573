/*
 * Keeps a way to stop and a way to ask for each thing added, and sweeps out finished ones as the
 * list grows.
 */
#include "engine/world/round.h"

void Round::put(End end) {
    if (ends.size() >= tidyAt) {
        std::erase_if(ends, [](const End& one) { return !one.running(); });
        // With 40 still running, the next sweep waits until there are 80.
        tidyAt = std::max<size_t>(32, ends.size() * 2);
    }
    ends.push_back(std::move(end));
}

void Round::end() {
    // Emptied first, so that finishing one may add others without disturbing the loop.
    for (auto& one : std::exchange(ends, {})) one.finish();
}

bool Round::running() const {
    return std::any_of(ends.begin(), ends.end(), [](const End& one) { return one.running(); });
}
