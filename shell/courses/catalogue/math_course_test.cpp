// The math games under the host: a course may end at any moment, and leaves nothing behind.
#include "core/state/local_prefs.h"
#include "games/kit/game_shell.h"
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using MathCourseTest = SingleCourseTest;

// Each is begun, begun anew from its settings, and ended by the host: in play or, every other one, paused.
TEST_F(MathCourseTest, SmallGamesPlayUnderTheHost) {
    struct Game {
        std::string scene;
        std::vector<std::string> buttons;  // from the start page into play
    };
    const Game games[] = {
        {"AirArithmetist", {"1"}},  {"LookPicTakeObj", {"开始"}},  {"MathDoctor", {"开始"}},
        {"Symbolic", {"开始"}},     {"AddAndSub", {"UpToTwenty"}}, {"DetectiveGenius", {"Advanced", "BtnGo"}},
        {"ClockSetting", {"开始"}}, {"Maritime", {"开始"}},        {"CompareSizes", {"开始"}},
    };
    auto running = [] { return findOne<GameShell>()->running(); };
    enterMode(child, "FullyOpenMode");
    size_t played = 0;
    for (const auto& [scene, buttons] : games) {
        SCOPED_TRACE(scene);
        ASSERT_NO_FATAL_FAILURE(beginCourse(scene));
        EXPECT_FALSE(running());  // the restart in the course before skips no start page
        for (const std::string& button : buttons) {
            press(button);
            pass(1);
        }
        EXPECT_TRUE(running());
        press("BtnSetting");
        pass(1);
        EXPECT_FALSE(running());
        press("BtnAgain");
        pass(1);
        if (findControl("BtnGo")) press("BtnGo");  // the cards' guidance comes each time
        pass(2);
        EXPECT_TRUE(running());
        if (played++ % 2) press("BtnSetting");
        ASSERT_NO_FATAL_FAILURE(endCourse());
    }
    EXPECT_EQ(sent("/appUser/endTrain").size(), played);
}

TEST_F(MathCourseTest, TheTrainerKeepsALevelThatWasFinishedBeforeTheCourseEnded) {
    struct Set {
        std::string scene, kind, word;
    };
    const Set sets[] = {{"BrainGames", "加减运算", "Calculation"},
                        {"FuseBrainGames", "移动数字", "MovingNumbers"},
                        {"DisBrainGames", "图片计数", "CountingPictures"}};
    enterMode(child, "FullyOpenMode");
    for (const auto& [scene, kind, word] : sets) {
        SCOPED_TRACE(scene);
        auto play = [&](const std::string& level, int answers) {
            for (const std::string& button : {level, std::string("开始")}) {
                press(button);
                pass(1);
            }
            pass(2);
            for (int i = 0; i < answers; i++) {
                press("Up");
                pass(0.6);
            }
        };
        ASSERT_NO_FATAL_FAILURE(beginCourse(scene));
        press("开始");
        press(kind);
        play("1", 10);
        EXPECT_EQ(eyesKeptApart(), scene != "BrainGames");
        pass(1);
        press("继续");
        play("2", 9);
        ASSERT_NO_FATAL_FAILURE(endCourse());
        EXPECT_EQ(LocalPrefs::GetString("Key_" + word + ".Level_2_Availability"), "yes");
        EXPECT_EQ(LocalPrefs::GetString("Key_" + word + ".Level_3_Availability"), "no");
    }
    EXPECT_EQ(sent("/appUser/endTrain").size(), std::size(sets));
}

}  // namespace courses::catalogue
