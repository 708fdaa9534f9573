// The listening and word games under the host.
#include "shell/courses/catalogue/test_single_course.h"

namespace courses::catalogue {

using ListeningCourseTest = SingleCourseTest;

TEST_F(ListeningCourseTest, GamesPlayUnderTheHost) {
    const std::vector<Game> games = {
        {"ToneJumper"},      {"ToneAdventure"}, {"Drummer"},      {"LetterBalloons"},   {"LowerCaseMatch"},
        {"FossilRestorer"},  {"TextCards"},     {"Fisherman"},    {"Ribbitta"},         {"WordTrain"},
        {"SmartConnection"}, {"WordPicture"},   {"ICanOrganize"}, {"SupermarketPacker"}};
    auto playOn = [&] {
        if (findControl("BtnGo")) press("BtnGo");  // the jumper's guidance
        if (!running()) press("1");                // the dot pictures' level page
        pass(4);
    };
    playEach(games, [&](const Game&) {
        playOn();
        pauseAnd("BtnAgain");
        playOn();
        EXPECT_TRUE(running());
    });
}

}  // namespace courses::catalogue
