// The writing, reading and piano games under the host.
#include "engine/device/input.h"
#include "games/kit/game_shell.h"
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using WritingCourseTest = SingleCourseTest;

// Each is begun, paused and taken up again, and ended by the host: in play or, every other one, paused.
TEST_F(WritingCourseTest, GamesPlayUnderTheHost) {
    const std::pair<std::string, std::vector<std::string>> games[] = {
        {"AlphabetBoard", {"开始", "Card-A"}},
        {"TextLine", {"开始"}},
        {"TextSelect", {"开始"}},
        {"Crossword", {"1"}},
        {"Stickers", {"贴字母"}},
        {"PianoGame", {"开始"}},
        {"FusionPiano", {"开始"}},
        {"FingerPiano", {"开始"}},
    };
    auto running = [] { return findOne<GameShell>()->running(); };
    enterMode(child, "FullyOpenMode");
    size_t played = 0;
    for (const auto& [scene, buttons] : games) {
        SCOPED_TRACE(scene);
        ASSERT_NO_FATAL_FAILURE(beginCourse(scene));
        EXPECT_FALSE(running());
        for (const std::string& button : buttons) {
            press(button);
            pass(1);
        }
        EXPECT_TRUE(running());
        press("BtnSetting");
        pass(1);
        EXPECT_FALSE(running());
        press("继续");
        pass(1);
        EXPECT_TRUE(running());
        if (played++ % 2) press("BtnSetting");
        ASSERT_NO_FATAL_FAILURE(endCourse());
        EXPECT_TRUE(input.manyFingers);
    }
    EXPECT_EQ(sent("/appUser/endTrain").size(), played);
}

TEST_F(WritingCourseTest, OneCourseRunsOverAllPagesOfTheTracingBook) {
    enterMode(child, "FullyOpenMode");
    ASSERT_NO_FATAL_FAILURE(beginCourse("ETB_Main"));
    for (auto [button, scene] : {std::pair{"开始", "ETB_Album"},
                                 {"Shape-1", "ETB_Game"},
                                 {"BtnBack", "ETB_Album"},
                                 {"BtnBack", "ETB_Main"},
                                 {"开始", "ETB_Album"},
                                 {"Shape-1", "ETB_Game"}}) {
        press(button);
        pass(1);
        ASSERT_EQ(sceneName(), scene);
    }
    ASSERT_NO_FATAL_FAILURE(endCourse());
    EXPECT_EQ(sent("/appUser/endTrain").size(), 1u);
}

}  // namespace courses::catalogue
