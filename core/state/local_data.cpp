/*
 * Fills both name lists once, in the config's order, so an index into SkinListNames also fits
 * SkinConfigFileName().
 */
#include "core/state/local_data.h"

#include "core/state/path_static.h"

LocalDataManager::LocalDataManager()
    : config(loadData<LocalDataConfig>(std::string(PathStatic::LocalPath::LOCALDATACONFIG) + ".data")) {
    BgmListNames = config->BGMConfigs;
    for (const auto& skin : config->UniversalSkins) SkinListNames.push_back(skin.Name);
}
