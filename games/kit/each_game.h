#pragma once
// For tests of what holds in all games on a screen.
#include <gtest/gtest.h>

#include "core/packages/native_scene_config.h"
#include "engine/base/log.h"

inline void inEachGame(const std::function<void(const std::string& scene)>& check) {
    setLogPrinted(LogLevel(9));
    for (const auto& config : NativeSceneManager().Configs) {
        if (config.IsScreen || config.SceneName.find("VR") != std::string::npos) continue;
        SCOPED_TRACE(config.SceneName);
        check(config.SceneName);
    }
}
