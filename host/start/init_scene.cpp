#include "host/start/init_scene.h"

#include "core/packages/package_request.h"
#include "core/state/local_prefs.h"
#include "core/state/path_static.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "host/overlays/hu_system_set.h"
#include "host/requests/hot_port_controller.h"

void InitScene::created() {
    GameStatic::UpdateMode = UpdateMode::HostMode;
    GameStatic::AppRunType = AppRunType;
}

Routine InitScene::begin() {
    using Folder = PathStatic::PersistentDataPath;
    for (const std::string& folder :
         {Folder::VIDEOFILE(), Folder::ASSETBUNDLE(), Folder::TEXTUREFILE(), Folder::AUDIOFILE(),
          Folder::TEXTFILE(), Folder::OTHERFILE(), Folder::DATAPACKET()})
        UtilityTool::FileUtility::CreateDirectory(folder);

    if (HUSystemSet::Instance) HUSystemSet::Instance->SetStartupPanel();
    co_await seconds(startupTime);

    GameStatic::IsLiTi3D = LocalPrefs::GetInt("SoftwareLiTiSet") == 1;
    GameStatic::IsMyUserStatement = LocalPrefs::GetInt(GameConst::MyUserStatement) == 1;
    if (GameStatic::IsMyUserStatement && HotPortController::Instance)
        HotPortController::Instance->GetAssetBundleConfig(AssetBundleText::Common);

    std::string home = GameConst::MainPackageName, scene = home + (GameStatic::IsLiTi3D ? "3D" : "");
    switch (GameStatic::AppRunType) {
        case ::AppRunType::Online:
            HttpsConfig::FormalUrl = HttpsConfig::OnlineFormalUrl;
            break;
        case ::AppRunType::Local:
            HttpsConfig::FormalUrl = HttpsConfig::LocalFormalUrl;
            break;
        case ::AppRunType::Inside:
            scene = "CourseSelection";
            break;
        default:
            scene = home;
    }
    if (PackageRequest::Instance) PackageRequest::Instance->UpdatePackage(scene);
}
