// The vision exercises under the host: a course may end at any moment, and leaves nothing behind.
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
        pressThrough(buttons);
        pass(5);
        ASSERT_NO_FATAL_FAILURE(endCourse());
    }
    EXPECT_EQ(sent("/appUser/endTrain").size(), std::size(exercises));
}

TEST_F(VisionCourseTest, SimultaneousGamesPlayUnderTheHost) {
    std::vector<Game> games;
    for (const char* scene :
         {"ThreeLanes",    "AnimalGrows",    "AnimalPicking", "MonsterShooter", "BigWolf",
          "JoystickSnake", "SnowflakeMatch", "CakeBaking",    "TapBasketball",  "BunnyHop",
          "EliteGunfight", "CanJump",        "InsectCatcher", "CarrotPulling",  "ScientificBase",
          "DownhillSkier", "GiftCatcher",    "OddTarget",     "DiverBoat",      "JigsawPuzzle"})
        games.push_back({scene, {"BtnStart"}});
    // No longer than an intro needs: with bad luck some games are lost within two seconds.
    auto awaitPlay = [] {
        for (int i = 0; i < 10 && !running(); i++) pass(0.1);
    };
    playEach(games, [&](const Game& game) {
        awaitPlay();
        pauseAnd("BtnAgain");
        awaitPlay();
        EXPECT_TRUE(running());
        EXPECT_EQ(eyesKeptApart(), game.scene != "JigsawPuzzle");  // which is in full colour
    });
}

}  // namespace courses::catalogue
