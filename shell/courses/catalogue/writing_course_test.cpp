// The writing, reading and piano games under the host.
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using WritingCourseTest = SingleCourseTest;

TEST_F(WritingCourseTest, GamesPlayUnderTheHost) {
    const WaysIn games = {
        {"AlphabetBoard", {"开始", "Card-A"}},
        {"TextLine", {"开始"}},
        {"TextSelect", {"开始"}},
        {"Crossword", {"1"}},
        {"Stickers", {"贴字母"}},
        {"PianoGame", {"开始"}},
        {"FusionPiano", {"开始"}},
        {"FingerPiano", {"开始"}},
    };
    playWithAPause(games, [&] { pressInTurn({"继续"}); });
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
