#include "shell/courses/preschool_class/preschool_class.h"

#include "core/session/preschool_class_manager.h"
#include "core/state/local_prefs.h"
#include "host/gratings/raster_manager.h"
#include "shell/test_shell.h"

namespace courses::preschool_class {

class PreschoolTest : public ShellTest {
protected:
    ~PreschoolTest() override {
        PreschoolClassCtr::turnBack();
        PreschoolClassManager::GetInstance().InitPreschoolClassroom("{}");
    }
    void enter(const std::string& as = phone) {
        GameStatic::IsMyUserStatement = true;
        logIn(as);
        press("课堂");
        ASSERT_EQ(sceneName(), "PreschoolClass");
    }
};

TEST_F(PreschoolTest, EveryLessonOpensUprightAndLeadsBack) {
    LocalPrefs::SetString("PInYinClassBut", "a tab of long ago");
    enter();
    for (const char* scene : {"ShengMuBiao", "YunMuBiao", "ZiMuBiao", "ZhengTiRenDu", "ShengDiaoBiao",
                              "TextbookPhonics", "CombinedPhonics", "YiCuoDuiBi"}) {
        pass(0.3);
        press(scene);
        ASSERT_EQ(sceneName(), scene);
        EXPECT_EQ(orientation(), Orientation::portrait);
        EXPECT_TRUE(findOne<RasterManager>()) << scene;
        press("BtnBack");
    }
    EXPECT_EQ(sent("/appUser/preschoolClassroom").size(), 9u);

    press("练一练");
    press("BtnBack");
    pass(0.2);
    settle();
    EXPECT_EQ(sceneName(), "HomePage");
    EXPECT_EQ(orientation(), Orientation::landscape);
    press("课堂");
    EXPECT_TRUE(canRead("听音选字母")) << "the last tab opens again";
}

TEST_F(PreschoolTest, EveryQuizOpensUprightAndLeadsBack) {
    enter();
    press("练一练");
    for (const char* scene :
         {"ChooseLetter", "ChoosePinyin", "ErrorExercises", "WritePinyin", "PinyinRecognizesWords",
          "PinyinLiteracy", "PronunceFillPinYin", "PinyinEliminate"}) {
        pass(0.3);
        press(scene);
        ASSERT_EQ(sceneName(), scene);
        EXPECT_EQ(orientation(), Orientation::portrait);
        EXPECT_TRUE(findOne<RasterManager>()) << scene;
        for (const char* button : {"第1关", "BtnBack", "BtnBack"}) pass(0.4), press(button);
        ASSERT_EQ(sceneName(), "PreschoolClass");
    }
}

TEST_F(PreschoolTest, TheBackKeyLeavesAQuizStepByStep) {
    auto pressBack = [] {
        input.feed(KeyPressed{Key::escape}, KeyReleased{Key::escape});
        pass(0.2);
        settle();
    };
    enter();
    for (const char* button : {"练一练", "ChooseLetter", "第1关"}) {
        press(button);
        pass(0.3);
    }
    pressBack();
    EXPECT_TRUE(canRead("第2关"));
    pressBack();
    EXPECT_EQ(sceneName(), "PreschoolClass");
}

TEST_F(PreschoolTest, TheGratingFollowsTheLastGoodAnswer) {
    const auto& result = PreschoolClassManager::GetInstance().PreschoolClassroomResult;
    enter("13800000005");
    EXPECT_NE(GameStatic::RasterCNName, "");
    open("YunMuBiao");
    EXPECT_FALSE(findOne<RasterManager>(true));

    answerWith("/appUser/preschoolClassroom", {{"whetherShowGrating", true}});
    open("PreschoolClass");
    server.setFaults({{"/appUser/preschoolClassroom", ServerFault::error, 0, 200, 1, R"({"code":500})"}});
    open("PreschoolClass");
    EXPECT_TRUE(result.whetherShowGrating);
    answerWith("/appUser/preschoolClassroom", nullptr);
    open("PreschoolClass");
    EXPECT_FALSE(result.whetherShowGrating);
}

TEST_F(PreschoolTest, TheScreenTurnsBackWhenTheLoginEnds) {
    enter();
    LoginRegistMgr::GetInstance().DeleteMyUserInfoGameStatic();
    settle();
    EXPECT_EQ(orientation(), Orientation::landscape);
}

}  // namespace courses::preschool_class
