#pragma once
// Many a tablet sleeps with a page open, and is woken the next morning.
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "engine/base/clock.h"
#include "engine/net/http.h"
#include "engine/world/component.h"
#include "shell/panels.h"

// Keeps what the page tells of yesterday from standing there as today's. What is open on it comes first, and
// the network may take a while to wake. A list that covers the page tells of yesterday, too.
inline void openAnewEachDay(Component& page, const Ref<Object>& list = {}) {
    constexpr int64_t afterMidnight = 5 * 60 * 1000;  // the server's clock may be behind
    auto day = [] { return localCalendar(utcNow() - afterMidnight).day; };
    page.every(1, [day, list, opened = day()] {
        if (day() != opened && !anyPanelOpen(list) && http().reachable(HttpsConfig::FormalUrl))
            UtilityTool::ScenesUtility::LoadLocalScene();
    });
}
