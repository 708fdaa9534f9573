#pragma once
#include "core/packages/package_request.h"
#include "core/state/game_const.h"
#include "core/tools/other_tool.h"

// For buttons that lead to other parts of the app. What this version doesn't have yet is told in a friendly
// way.
inline void openScene(const std::string& scene) {
    if (!PackageRequest::Instance) return;
    auto& scenes = NativeSceneManager::GetInstance().Configs;
    if (std::any_of(scenes.begin(), scenes.end(), [&](auto& one) { return one.SceneName == scene; }))
        PackageRequest::Instance->UpdatePackage(scene);
    else OtherTool::WarningTip(GameConst::TextTipFunctionWindow);
}
