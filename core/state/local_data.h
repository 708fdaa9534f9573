#pragma once
// The app's own lists: skins that several games share, and the music to choose from.
#include "core/state/singletons.h"
#include "engine/base/json.h"
#include "engine/world/content.h"

struct LocalDataConfig {
    struct SkinConfig {
        std::string Name;      // on the screen
        std::string FileName;  // its bundle
        RECORD(Name, FileName)
    };
    std::vector<SkinConfig> UniversalSkins;
    std::vector<std::string> BGMConfigs;
    RECORD(UniversalSkins, BGMConfigs)
};

class LocalDataManager : public Singleton<LocalDataManager> {
public:
    LocalDataManager();

    std::vector<std::string> BgmListNames, SkinListNames;
    const std::string& SkinConfigFileName(int index) const {
        return config->UniversalSkins.at(index).FileName;
    }

private:
    Data<LocalDataConfig> config;
};
