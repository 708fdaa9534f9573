/*
 * Fetches a skin's bundle and picks pictures from it. fetchSkin has to succeed before skinPictures
 * is called, as the latter only reads what the bundle manager has.
 */
#include "games/kit/skins.h"

#include "core/state/local_data.h"
#include "core/tools/other_tool.h"
#include "core/web/web_parts.h"
#include "engine/base/random.h"

Task<bool> fetchSkin(int number, std::string apology) {
    // Lives until the routine returns, so it spans the whole fetch.
    UserWaits waiting;
    bool there = co_await fetchBundle(
        AssetBundleText::Common, LocalDataManager::GetInstance().SkinConfigFileName(number), "通用皮肤\n");
    if (!there) OtherTool::WarningTip(apology);
    co_return there;
}

std::vector<Picture> skinPictures(int number, int count) {
    AssetBundleManager& bundles = AssetBundleManager::GetInstance();
    const std::string& skin = LocalDataManager::GetInstance().SkinConfigFileName(number);
    std::vector<Picture> pictures;
    for (const std::string& name : pickDistinct(bundles.GetAssetBundleAllFileNames(skin), count))
        pictures.push_back(bundles.GetAssetBundleFileNames<Picture>(skin, name));
    return pictures;
}
