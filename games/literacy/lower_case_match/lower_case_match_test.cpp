/*
 * Plays the letter quiz by tapping eggs and checks the order of letters, the scoring, the verdict
 * pictures and the end of the game. The right egg is worked out from the texts on screen, not from
 * the game's private answer.
 */
#include "games/literacy/lower_case_match/lower_case_match.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::lower_case_match {
namespace {

class LowerCaseMatchTest : public GameTest {
protected:
    void SetUp() override {
        open("LowerCaseMatch");  // the host's flag doesn't start it
        tapButton("开始");
    }
    FLMGameManager& game() { return *findOne<FLMGameManager>(); }
    // Gives the first egg whose letter fits the capital, or the first that does not; at() throws
    // if there is none.
    Image& egg(bool fitting) {
        const std::string small(1, char(std::tolower(game().CurrentLetter->text.at(0))));
        int place = 0;
        while ((game().ButtonLetters.at(place)->text == small) != fitting) place++;
        return *game().ButtonSprites[place];
    }
};

TEST_F(LowerCaseMatchTest, AllLettersComeOnceAndThenInTheSameOrder) {
    std::string asked;
    // Two questions more than the alphabet has letters, to see the order begin again.
    for (int question = 0; question < 28; question++) {
        asked += game().CurrentLetter->text;
        EXPECT_TRUE(game().AudioSource->playing()) << asked;
        std::set<std::string> offered;
        for (const auto& letter : game().ButtonLetters) offered.insert(letter->text);
        EXPECT_EQ(offered.size(), 3u);

        // The second tap falls into the verdict and must earn nothing: 28 questions at 10 points
        // make 280.
        for (int twice = 0; twice < 2; twice++) tapOn(egg(true).object());
        EXPECT_EQ(egg(true).picture, game().SmallLetterCorrect);
        runSeconds(1.5);
    }
    EXPECT_EQ(std::set(asked.begin(), asked.begin() + 26).size(), 26u);
    EXPECT_EQ(asked.substr(26), asked.substr(0, 2));
    EXPECT_EQ(game().score(), 280);
}

TEST_F(LowerCaseMatchTest, AMistakeShowsTheRightEggAndTheThirdEndsTheGameAtOnce) {
    tapOn(egg(true).object());
    runSeconds(1.5);
    for (int lives : {2, 1}) {
        tapOn(egg(false).object());
        // 1.3 seconds is still within the verdict of 1.5; the 0.3 added below goes past it.
        runSeconds(1.3);
        EXPECT_EQ(game().lives(), lives);
        EXPECT_EQ(egg(true).picture, game().SmallLetterWrong);
        EXPECT_EQ(game().CurLetterParent->picture, game().BigLetterWrong);
        runSeconds(0.3);
        for (const auto& frame : game().ButtonSprites) EXPECT_EQ(frame->picture, game().SmallLetterNormal);
    }
    tapOn(egg(false).object());
    EXPECT_FALSE(shell()->running());
    runSeconds(1);
    // The third mistake shows no verdict, so the hen keeps her normal picture.
    EXPECT_EQ(game().CurLetterParent->picture, game().BigLetterNormal);
    // One right answer gave 10 points, and mistakes cost lives but no points.
    EXPECT_EQ(shell()->overBest->text, "历史最佳：10");
    EXPECT_EQ(LocalPrefs::GetInt("LowerCaseMatchHistory"), 10);

    tapButton("再玩一次");
    EXPECT_TRUE(game().asking() && game().lives() == 3);
}

}  // namespace
}  // namespace literacy::lower_case_match
