// The listening and word games under the host.
#include "engine/device/input.h"
#include "games/kit/game_shell.h"
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using ListeningCourseTest = SingleCourseTest;

// Each is begun, begun anew from its settings, and ended by the host: in play or, every other one, paused.
TEST_F(ListeningCourseTest, GamesPlayUnderTheHost) {
    const std::string scenes[] = {"ToneJumper",     "ToneAdventure",    "Drummer",         "LetterBalloons",
                                  "LowerCaseMatch", "FossilRestorer",   "TextCards",       "Fisherman",
                                  "Ribbitta",       "WordTrain",        "SmartConnection", "WordPicture",
                                  "ICanOrganize",   "SupermarketPacker"};
    auto running = [] { return findOne<GameShell>()->running(); };
    auto playOn = [&] {
        pass(1);
        if (findControl("BtnGo")) press("BtnGo");  // the jumper's guidance
        if (!running()) press("1");                // the dot pictures' level page
        pass(4);
    };
    enterMode(child, "FullyOpenMode");
    size_t played = 0;
    for (const std::string& scene : scenes) {
        SCOPED_TRACE(scene);
        ASSERT_NO_FATAL_FAILURE(beginCourse(scene));
        EXPECT_FALSE(running());  // the restart in the course before skips no start page
        press("开始");
        playOn();
        EXPECT_TRUE(running());
        press("BtnSetting");
        pass(1);
        EXPECT_FALSE(running());
        press("BtnAgain");
        playOn();
        EXPECT_TRUE(running());
        EXPECT_EQ(timeScale(), 1);
        if (played++ % 2) press("BtnSetting");
        ASSERT_NO_FATAL_FAILURE(endCourse());
        EXPECT_TRUE(input.manyFingers);
    }
    EXPECT_EQ(sent("/appUser/endTrain").size(), played);
}

}  // namespace courses::catalogue
