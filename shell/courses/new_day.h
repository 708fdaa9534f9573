#pragma once
// Many a tablet sleeps with the list of courses open, and is woken the next morning.
#include "core/tools/utility_tool.h"
#include "engine/base/clock.h"
#include "engine/world/component.h"

namespace courses {

// Keeps yesterday's courses from standing there as today's.
inline void openAnewEachDay(Component& page) {
    constexpr int64_t afterMidnight = 5 * 60 * 1000;  // the server's clock may be behind
    auto day = [] { return localCalendar(utcNow() - afterMidnight).day; };
    page.every(1, [day, opened = day()] {
        if (day() != opened) UtilityTool::ScenesUtility::LoadLocalScene();
    });
}

}  // namespace courses
