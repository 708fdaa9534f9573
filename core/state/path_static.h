/*
 * Splits the places into constants for what comes with the app and functions for what lies on the
 * device, since the private folder is known only at run time. Constants that end in a slash are
 * prefixes for a name; the others stand without an extension, so LocalDataManager adds ".data" to
 * LOCALDATACONFIG.
 */
#pragma once
// Where things lie: templates and data inside the app, and folders on the device.
#include <string>

namespace PathStatic {
// Plain character pointers: to join one with a literal, turn it into a std::string first.
struct LocalPath {
    static constexpr const char* TEXTASSET = "TextAsset/";
    static constexpr const char* VIEWASSETS = "Views/";
    static constexpr const char* GAMETYPEVIEW = "Views/GameTypeView";
    static constexpr const char* System = "Views/System/";
    static constexpr const char* Global = "Views/Global/";
    static constexpr const char* Coutse = "Views/Coutse/";
    static constexpr const char* CONFIG = "DataAssets/";
    static constexpr const char* NATIVESCENECONFIG = "DataAssets/NativeSceneConfig";
    static constexpr const char* LOCALDATACONFIG = "DataAssets/LocalDataConfig";
    static constexpr const char* RASTERTYPECONFIG = "DataAssets/RasterTypeConfig";
    static constexpr const char* OLDALLRASTERDATA = "TextAsset/Text/OldAllRasterData";
    static constexpr const char* AssetBundleConfig = "TextAsset/Json/AssetBundleConfig";
    static constexpr const char* ChangeNickname = "TextAsset/Text/ChangeNickname";
    static constexpr const char* ChickenBeckons = "TextAsset/AE/ChickenBeckons";
};

// Below the app's private folder.
struct PersistentDataPath {
    static std::string DATAPACKET();  // games' own files
    static std::string ASSETBUNDLE();
    static std::string PACKAGECACHE();  // content packages
    static std::string VIDEOFILE();
    static std::string AUDIOFILE();
    static std::string TEXTUREFILE();
    static std::string TEXTFILE();
    // Also the folder that IsFileExists() uses for a kind without a case of its own.
    static std::string OTHERFILE();
};
}  // namespace PathStatic
