// The math games under the host: a course may end at any moment, and leaves nothing behind.
#include "core/state/local_prefs.h"
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using MathCourseTest = SingleCourseTest;

TEST_F(MathCourseTest, SmallGamesPlayUnderTheHost) {
    const std::vector<Game> games = {
        {"AirArithmetist", {"1"}},
        {"LookPicTakeObj"},
        {"MathDoctor"},
        {"Symbolic"},
        {"AddAndSub", {"UpToTwenty"}},
        {"DetectiveGenius", {"Advanced", "BtnGo"}},
        {"ClockSetting"},
        {"Maritime"},
        {"CompareSizes"},
    };
    playEach(games, [&](const Game&) {
        pauseAnd("BtnAgain");
        if (findControl("BtnGo")) press("BtnGo");  // the cards' guidance comes each time
        pass(2);
        EXPECT_TRUE(running());
    });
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
            pressThrough({level, "开始"});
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
