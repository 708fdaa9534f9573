/*
 * Lets a tester open any configured scene from lists by type, with a chosen difficulty and theme,
 * and return with Escape. The object survives the change of scene, so frame() can still hear the
 * key inside a game; it then opens the selection again and destroys itself. The list and scroll
 * position pass to the next instance through `last`, the two choices through LocalPrefs.
 */
#include "shell/courses/course_selection/course_selection.h"

#include "core/packages/package_request.h"
#include "core/session/login_regist_mgr.h"
#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "engine/device/input.h"
#include "engine/ui/fill_list.h"
#include "host/hot_update_controller.h"
#include "host/overlays/hu_system_set.h"
#include "host/overlays/set_active_request.h"

namespace courses::course_selection {

namespace {
constexpr const char *difficultyKey = "TestDropdownDiffent", *themeKey = "TestDropdownTheme";
constexpr const char* titles[] = {"星瞳乐园",   "后像训练",   "脱抑制训练", "精细目力训练",
                                  "融合视训练", "立体视训练", "其他类型",   "绘本训练",
                                  "主题训练",   "同时视训练", "启蒙益智",   "其他类型"};
// Stands in last.type for the VR list, which goes by scene names and not by a type; it is no index
// into titles.
constexpr int headset = -1;

// What the tester looked at last, for the way back from a game.
struct {
    int type = 0;
    float place = 1;
} last;

// Goes by capital letters anywhere in the name: "MyVRGame" counts, "Myvrgame" doesn't.
bool isVR(const NativeSceneConfig::Config& config) {
    return config.SceneName.find("VR") != std::string::npos;
}
}  // namespace

void CourseSelection::created() {
    keepForever(object());
    configs = NativeSceneManager::GetInstance().Configs;
    if (SetActiveRequest::Instance)
        SetActiveRequest::Instance->setOn(false);  // Escape has another meaning here
}

void CourseSelection::started() {
    // Setting the dropdown silently doesn't run its handler, so the handler is called by hand to
    // bring the stored choice into GameStatic.
    DropdownDiffent->setSilently(LocalPrefs::GetInt(difficultyKey));
    SetDropdownDiffentValie();
    DropdownTheme->setSilently(LocalPrefs::GetInt(themeKey));
    SetDropdownThemeValie();

    float place = last.place;
    last.type == headset ? ShowVRTypeTCourseList() : ShowTypeTCourseList(last.type);
    // The saved place comes last: showing a list scrolls it to the top, and a position means
    // nothing until the new rows are laid out.
    layOutNow(list->object());
    list->setVertical(place);
}

void CourseSelection::SetDropdownDiffentValie() {
    GameStatic::GameTrainDifficulty = DropdownDiffent->chosen;
    LocalPrefs::SetInt(difficultyKey, DropdownDiffent->chosen);
}

void CourseSelection::SetDropdownThemeValie() {
    GameStatic::ThemeName = ThemeSkin(DropdownTheme->chosen);
    LocalPrefs::SetInt(themeKey, DropdownTheme->chosen);
}

// ---- Lists

void CourseSelection::ShowTypeTCourseList(int type) {
    last.type = type;
    if (type == int(NativeSceneConfig::Type::Amblyopia)) LoginRegistMgr::GetInstance();
    // Only the title is clamped: type 14 would get the last title, while the filter still looks
    // for 14. VR scenes are left out here, whatever their type.
    show(titles[std::clamp(type, 0, int(std::size(titles)) - 1)],
         [=](auto& config) { return int(config.type) == type && !isVR(config); });
    // Must follow show(), which hides this dropdown for every list.
    DropdownTheme->object().setOn(type == int(NativeSceneConfig::Type::Theme));
}

void CourseSelection::ShowVRTypeTCourseList() {
    last.type = headset;
    show("VR训练", isVR);
}

void CourseSelection::show(const std::string& title,
                           const std::function<bool(const NativeSceneConfig::Config&)>& wanted) {
    std::vector<NativeSceneConfig::Config> chosen;
    std::copy_if(configs.begin(), configs.end(), std::back_inserter(chosen), wanted);
    TextTitle->text = title;
    DropdownTheme->object().setOn(false);
    CreatCourseList(chosen);
    list->toTop();
}

void CourseSelection::CreatCourseList(const std::vector<NativeSceneConfig::Config>& scenes) {
    fillList(*Content, CourseItem, scenes, [](Object& item, const NativeSceneConfig::Config& config) {
        item.get<CourseSelectionItem>()->InitItem(config);
    });
}

// ---- To a scene and back

void CourseSelection::ButtonLoadScene(Ref<Object> control) {
    // The control's object has to be named exactly like a ChinaSceneName. The first match opens,
    // and without one nothing happens.
    for (const auto& config : configs)
        if (config.ChinaSceneName == control->name) return PackageRequest::openScene(config.SceneName);
}

void CourseSelection::frame() {
    bool here = sceneName() == "CourseSelection";
    // Recorded in its own scene only, or the kept object would go on overwriting the place during
    // a game.
    if (here && list) last.place = list->position().y;
    if (!input.real().key(Key::escape).down) return;
    if (here) {
        if (HUSystemSet::Instance) HUSystemSet::Instance->OpenQuitSoftware();
    } else {
        if (HotUpdateController::Instance) HotUpdateController::Instance->PauseGameBgm();
        PackageRequest::openScene("CourseSelection");
        // An object that is kept forever must remove itself, or every return would leave one more
        // listening for Escape.
        destroy(object());
    }
}

void CourseSelectionItem::InitItem(const NativeSceneConfig::Config& scene) {
    config = scene;
    TextConent->text = config.ChinaSceneName;
    key->text = config.SceneName;
}

void CourseSelectionItem::ButtonOnclick() {
    PackageRequest::openScene(config.SceneName);
    // frame() pauses this music again on the way back.
    if (HotUpdateController::Instance) HotUpdateController::Instance->PlayGameBgm();
}

}  // namespace courses::course_selection
