// The writing, reading and piano games under the host.
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using WritingCourseTest = SingleCourseTest;

TEST_F(WritingCourseTest, GamesPlayUnderTheHost) {
    // A game without buttons keeps the default, a single press of "开始", and is expected to play in
    // the scene it is named after.
    const std::vector<Game> games = {
        {"AlphabetBoard", {"开始", "Card-A"}},
        {"TextLine"},
        {"TextSelect"},
        {"Crossword", {"1"}},
        {"Stickers", {"贴字母"}},
        {"PianoGame"},
        {"FusionPiano"},
        {"FingerPiano"},
    };
    // playEach() ends every second game in its settings: AlphabetBoard ends in play, TextLine
    // paused, and so on to FingerPiano, paused.
    playEach(games, [&](const Game&) {
        pauseAnd("继续");
        EXPECT_TRUE(running());
    });
}

TEST_F(WritingCourseTest, OneCourseRunsOverAllPagesOfTheTracingBook) {
    enterMode(child, "FullyOpenMode");
    ASSERT_NO_FATAL_FAILURE(beginCourse("ETB_Main"));
    // The pages are scenes of their own. Leaving the book for its main page and entering again
    // must not end the course, so the server hears of one end only.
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
