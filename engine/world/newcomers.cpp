/*
 * Remembers when things on a canvas were shown and tells how long ago that was. The search runs
 * from the newest note back, so the latest showing counts. Old notes go when the next one is
 * taken.
 */
#include "engine/world/newcomers.h"

#include "engine/world/time.h"
#include "engine/world/world_parts.h"

namespace {
constexpr double remembered = 3;  // seconds

struct Newcomer {
    Ref<Object> top;  // of all that was shown with it
    double since;
};
std::deque<Newcomer> newcomers;
}  // namespace

void noteNewcomer(Object& top) {
    while (!newcomers.empty() && newcomers.front().since < realTime() - remembered) newcomers.pop_front();
    if (top.rectangle() || (top.parent() && top.parent()->rectangle()))
        newcomers.push_back({top, realTime()});
}

double inViewFor(const Object& object) {
    for (auto one = newcomers.rbegin(); one != newcomers.rend(); ++one)
        if (one->top && object.isBelow(*one->top)) return realTime() - one->since;
    return longAgo;
}
