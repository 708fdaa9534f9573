// The classic puzzles under the host: a course may end at any moment, and leaves nothing behind.
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using PuzzleCourseTest = SingleCourseTest;

// Each is ended once in play and once paused. Its second course must open on the same page as the first.
TEST_F(PuzzleCourseTest, EndsInPlayOrInTheSettings) {
    const std::vector<Game> games = {
        {"TileMerge"},
        {"2048Fun"},
        {"2048He"},
        {"Brickrain"},
        {"FuseBrickrain"},
        {"TuiXiang"},
        {"DisTuiXiang"},
        {"FuseTuiXiang"},
        {"Rozorozizad"},
        {"MysteryCircle"},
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
    std::vector<Game> twice;
    for (const Game& game : games)
        for (int difficulty : {2, 1}) twice.emplace_back(game).difficulty = difficulty;
    playEach(twice, [&](const Game&) {
        pass(3);  // the pipes' lesson
        pressThrough({"BtnSetting", "BtnAgain"});
        pass(3);
    });
}

}  // namespace courses::catalogue
