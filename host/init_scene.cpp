#include "host/init_scene.h"

#include "core/https_config.h"
#include "core/local_prefs.h"
#include "core/package_request.h"
#include "core/path_static.h"
#include "core/utility_tool.h"
#include "host/hot_port_controller.h"
#include "host/hu_system_set.h"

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
