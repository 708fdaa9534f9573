#pragma once
// What the whole app shares while it runs. Nothing here outlives the app; what must, stands in the settings.
//
// How a game meets its host: when its scene starts, IsGameMain tells whether to show the start page or to
// play at once, as after a restart. GameTrainDifficulty picks the level. At game over a game that keeps score
// writes it into GameTrainScore. It restarts by UtilityTool::ScenesUtility::LoadLocalScene() and never leaves
// its scene.
#include <memory>
#include <string>

// The names of these values are also names of scenes and folders.
enum class TrainingModeType {  // and the scene that a finished course returns to
    TouristModel = 0,          // not logged in
    FullyOpenMode = 3,
    CustomMode = 4,    // planned by a teacher
    PendingModel = 6,  // the plan is still to be made
    ThemeModel = 7,
    Overlay = 8,
};
enum class InputModel { Keyboard, Gamepad, Touch, Both };
enum class UpdateMode { SimulateMode, OfflineMode, HostMode, WebMode };
enum class AppRunType {
    Online,
    Local,   // the development server
    Inside,  // the same, and the app begins with the list of all scenes
};
enum class AssetBundleText { Common, Theme };
enum class DownloadFileType { TEXTUREFILE, AUDIOFILE, VIDEOFILE, TEXTFILE, ASSETBUNDLE };
enum class ThemeSkin {
    Bears,
    Dog,
    Dragon,
    Nezha,
    Panda,
    Princess,
    SunWukong,
    Superhero,
    Zombie,
    Fox,
    Cat,
    Mouse,
    Rabbit,
    Lion,
    Tiger
};
namespace BgSkinConfig {
enum class PetSkin { beckon, eat, play, bathe };
}
namespace EducationCourseConfig {
struct Course;
}

struct GameStatic {
    // The user.
    static inline bool IsLogin = false;
    static std::string User_token, User_phone;     // secret: never in a log
    static inline bool IsMyUserStatement = false;  // accepted the user statement
    static inline TrainingModeType HomeModeType = TrainingModeType::TouristModel;
    static std::string AddWeCom;     // the teacher's contact page
    static std::string AddWeComImg;  // and its code as a picture

    // The game that runs.
    static inline bool IsGameMain = true;       // it opens on its own start page
    static inline int GameTrainDifficulty = 0;  // 0, 1, 2; 3: none given
    static std::string GameTrainScore;          // as decimal text, "0" at the start
    static inline ThemeSkin ThemeName = ThemeSkin::Bears;
    static inline ::InputModel InputModel = ::InputModel::Keyboard;
    static inline bool IsGameBgm = true;       // the scene plays game music
    static inline bool IsGameVRPause = false;  // no game may restart itself
    static inline int VRCameraModel = 0;       // 0 both eyes, 1 the left, 2 the right
    static std::string RasterCNName;           // the grating over it

    // Early education and the way back from it.
    static std::shared_ptr<const EducationCourseConfig::Course> Course;
    static std::string PackageName;  // the scene to return to

    // Home and its pages.
    static inline bool IsLiTi3D = false;         // the user chose the 3D home
    static inline bool IsAdvertisement = false;  // its big pop-up was closed in this run
    static std::string WebPageUrl;
    static inline bool IsPortrait = false;          // for the next web page
    static inline bool IsSetActiveRequest = false;  // the back key belongs to a web page

    // The pet park.
    static inline BgSkinConfig::PetSkin PetSkin = BgSkinConfig::PetSkin::beckon;
    static std::string SkinType;
    static std::string TimeType;  // "default" by day, "night"
    static std::string TaskAudio;

    // The run itself.
    static inline ::AppRunType AppRunType = ::AppRunType::Online;
    static inline ::UpdateMode UpdateMode = ::UpdateMode::OfflineMode;
    static inline ::AssetBundleText AssetBundleText = ::AssetBundleText::Common;
    static inline bool IsInitAd = false;  // the analytics service is ready
};
