// The classic puzzles under the host: a course may end at any moment, and leaves nothing behind.
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using PuzzleCourseTest = SingleCourseTest;

// Each is begun, begun anew from its settings and ended by the host, once in play and once paused. The second
// course must open on the same page as the first.
TEST_F(PuzzleCourseTest, EndsInPlayOrInTheSettings) {
    struct Puzzle {
        std::string scene;
        std::vector<std::string> buttons;  // from its first page into play
        std::string playScene = scene;
    };
    const Puzzle puzzles[] = {
        {"TileMerge", {"开始"}},
        {"2048Fun", {"开始"}},
        {"2048He", {"开始"}},
        {"Brickrain", {"开始"}},
        {"FuseBrickrain", {"开始"}},
        {"TuiXiang", {"开始"}},
        {"DisTuiXiang", {"开始"}},
        {"FuseTuiXiang", {"开始"}},
        {"Rozorozizad", {"开始"}},
        {"MysteryCircle", {"开始"}},
        {"RepairExpert", {"开始", "01"}},
        {"BallSlidingHome", {"推一推", "关卡 1", "1"}, "BallSlidingLoadLevel"},
        {"OneLineSelection", {"初出茅庐", "1"}, "OneLineGame"},
        {"GridPaper", {"1"}},
        {"FindHoleMenu", {"开始", "1"}, "FindHoleGame"},
        {"CrossingHole", {"开始", "1"}, "CrossingHoleGame"},
        {"RotateHole", {"开始", "1"}, "RotateHoleGame"},
        {"BearBomb", {"开始"}, "BearBombGame"},
        {"GreateThief", {"开始"}, "GreateThiefGame"},
        {"EscapeTiger", {"开始"}, "EscapeTigerGame"},
    };
    enterMode(child, "FullyOpenMode");
    for (const auto& [scene, buttons, playScene] : puzzles)
        for (bool paused : {false, true}) {
            SCOPED_TRACE(scene);
            ASSERT_NO_FATAL_FAILURE(beginCourse(scene, paused ? 1 : 2));
            pressInTurn(buttons);
            pass(3);  // the pipes' lesson
            for (const char* button : {"BtnSetting", "BtnAgain"}) {
                press(button);
                pass(1);
            }
            pass(3);
            EXPECT_EQ(sceneName(), playScene);
            EXPECT_EQ(timeScale(), 1);
            if (paused) press("BtnSetting");
            ASSERT_NO_FATAL_FAILURE(endCourse());
        }
    EXPECT_EQ(sent("/appUser/endTrain").size(), 2 * std::size(puzzles));
}

}  // namespace courses::catalogue
