#pragma once
// The ways to help that several screens offer.
#include "core/media/media_caches.h"
#include "core/media/url_loaders.h"
#include "core/packages/package_request.h"
#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "engine/device/device.h"

// The code that parents scan, once the server has named it.
inline void showTeachersCode(LoadTextureUrl& picture) {
    if (!GameStatic::AddWeComImg.empty()) picture.LoadImage("联系老师", GameStatic::AddWeComImg);
}

// From a list of courses, to which its way back leads.
inline void openServicePage(const std::string& from) {
    TextureDataManager::GetInstance().ClearTexture();
    GameStatic::PackageName = from;
    PackageRequest::openScene("SpecialTeam");
}

// On a desktop there is no store to open, and a button that does nothing would puzzle.
inline void openNewVersion() {
    if (OtherTool::IsHandheld()) openStorePage();
    else OtherTool::WarningTip("电脑上没有应用商店\n重新安装就能更新");
}
