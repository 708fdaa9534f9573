#include "shell/courses/course_selection/course_selection.h"

#include "core/state/local_prefs.h"
#include "host/host_test.h"
#include "host/overlays/hu_system_set.h"

namespace courses::course_selection {

// The testers' way through the app: choose a kind, open a game, come back to the same place.
TEST_F(HostTest, CourseSelection) {
    using Type = NativeSceneConfig::Type;
    auto scene = [](const char* name, const char* key, Type type) {
        NativeSceneConfig::Config config;
        config.ChinaSceneName = name;
        config.SceneName = key;
        config.type = type;
        return config;
    };
    NativeSceneManager::GetInstance().Configs = {
        scene("小鸟", "FlyingBird", Type::Amblyopia), scene("小鸟VR", "FlyingBirdVR", Type::Amblyopia),
        scene("主题小鸟", "ThemeFlyingBird", Type::Theme), scene("五子棋", "GobangStart", Type::FineVision)};
    LocalPrefs::SetInt("TestDropdownDiffent", 2);
    LocalPrefs::SetInt("TestDropdownTheme", 4);
    loadScene("CourseSelection");
    runSeconds(0.1);
    auto menu = findOne<CourseSelection>();
    EXPECT_EQ(GameStatic::GameTrainDifficulty, 2);
    EXPECT_EQ(GameStatic::ThemeName, ThemeSkin::Panda);

    auto shown = [&] {
        std::string names = menu->TextTitle->text + ":";
        for (auto& item : menu->Content->getAllBelow<CourseSelectionItem>())
            names += " " + item->TextConent->text;
        return names + (menu->DropdownTheme->active() ? " +" : "");
    };
    EXPECT_EQ(shown(), "星瞳乐园: 小鸟");
    menu->ShowTypeTCourseList(int(Type::PreschoolClass));
    EXPECT_EQ(shown(), "其他类型:");
    menu->ShowVRTypeTCourseList();
    EXPECT_EQ(shown(), "VR训练: 小鸟VR");
    menu->ShowTypeTCourseList(int(Type::Theme));
    EXPECT_EQ(shown(), "主题训练: 主题小鸟 +");

    press(Key::escape);
    EXPECT_TRUE(HUSystemSet::Instance->object().find("QuitSoftware"));
    openScene("  - Game: {}\n");
    EXPECT_TRUE(menu);
    NativeSceneManager::GetInstance().Configs.clear();
    press(Key::escape);
    EXPECT_EQ(wanted, "CourseSelection");
    EXPECT_FALSE(menu);
}

}  // namespace courses::course_selection
