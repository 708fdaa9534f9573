// The vision exercises under the host: a course may end at any moment, and leaves nothing behind.
#include "games/kit/game_shell.h"
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using VisionCourseTest = SingleCourseTest;

TEST_F(VisionCourseTest, EndsInPlayOrInTheSettings) {
    struct Exercise {
        std::string scene;
        std::vector<std::string> buttons;  // from the start page to where the course ends
    };
    const Exercise exercises[] = {
        {"AfterimageFlash", {"开始", "准备好了"}},
        {"AfterimagePictures", {"开始", "准备好了", "BtnSetting"}},  // these settings hold the time
        {"AfterimageSpecialTrain", {"开始", "准备好了"}},
        {"FlipBeat", {"自动"}},
        {"CardGame", {"开始"}},
        {"ClickHappy", {"开始", "记住了"}},  // the skin of the course before is unloaded
        {"LayeredSearch", {"开始"}},
        {"MatchingMaster", {"开始"}},
    };
    enterMode(child, "FullyOpenMode");
    for (const auto& [scene, buttons] : exercises) {
        SCOPED_TRACE(scene);
        ASSERT_NO_FATAL_FAILURE(beginCourse(scene));
        pressInTurn(buttons);
        pass(5);
        ASSERT_NO_FATAL_FAILURE(endCourse());
    }
    EXPECT_EQ(sent("/appUser/endTrain").size(), std::size(exercises));
}

// Each is begun, begun anew from its settings, and ended by the host: in play or, every other one, paused.
TEST_F(VisionCourseTest, SimultaneousGamesPlayUnderTheHost) {
    enterMode(child, "FullyOpenMode");
    size_t played = 0;
    for (std::string scene :
         {"ThreeLanes",    "AnimalGrows",    "AnimalPicking", "MonsterShooter", "BigWolf",
          "JoystickSnake", "SnowflakeMatch", "CakeBaking",    "TapBasketball",  "BunnyHop",
          "EliteGunfight", "CanJump",        "InsectCatcher", "CarrotPulling",  "ScientificBase",
          "DownhillSkier", "GiftCatcher",    "OddTarget",     "DiverBoat",      "JigsawPuzzle"}) {
        SCOPED_TRACE(scene);
        auto running = [] { return findOne<GameShell>()->running(); };
        ASSERT_NO_FATAL_FAILURE(beginCourse(scene));
        EXPECT_FALSE(running());  // the restart in the course before skips no start page
        press("BtnStart");
        pass(2);
        EXPECT_TRUE(running());
        press("BtnSetting");
        pass(1);
        EXPECT_FALSE(running());
        press("BtnAgain");
        pass(2);
        EXPECT_TRUE(running());
        EXPECT_EQ(eyesKeptApart(), scene != "JigsawPuzzle");  // which is in full colour
        if (played++ % 2) press("BtnSetting");
        ASSERT_NO_FATAL_FAILURE(endCourse());
    }
    EXPECT_EQ(sent("/appUser/endTrain").size(), played);
}

}  // namespace courses::catalogue
