/*
 * Checks how the four options are drawn, whether the question data is sound, and how whole rounds
 * are played in the opened game. The fixture finds stones by comparing their text with the current
 * question, taps them and lets the praise run out, so each call of answerRightly ends at the next
 * question while the clock still has time.
 */
#include "games/literacy/fossil_restorer/fossil_restorer.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/kit/words.h"

namespace literacy::fossil_restorer {
namespace {

class FossilRestorerTest : public GameTest {
protected:
    FossilRestorerGameManager& game() { return *FossilRestorerGameManager::Instance; }
    std::vector<Ref<FossilRestorerAnswerItem>> stones(bool fitting) {
        auto found = game().answerItems;
        // Keeps the stones whose fit is the one asked for. A stone with "?" counts as a wrong one.
        std::erase_if(found, [&](auto& stone) {
            return (stone->AnswerText->text == game().currentQuestion.CorrectAnswer) != fitting;
        });
        return found;
    }
    void answerRightly() {
        tapOn(stones(true).at(0)->object());
        runSeconds(game().CorrectClips[0].length());
    }
};

TEST(FossilOptions, ThreeOfTheWrongOnesOrQuestionMarks) {
    std::set<std::string> offered;
    for (int i = 0; i < 30; i++) {
        const auto options = GenerateOptions({"rén", "人", {"入", "八", "个", "大", "儿"}});
        EXPECT_EQ(std::set(options.begin(), options.end()).size(), 4u);
        EXPECT_EQ(std::ranges::count(options, "人"), 1);
        offered.insert(options.begin(), options.end());
    }
    // Six are the right character and all five wrong ones. If the draw is even, a given wrong one
    // is left out of a single draw with a chance of 2 in 5, so 30 draws practically show them all.
    EXPECT_EQ(offered.size(), 6u);
    EXPECT_EQ(std::ranges::count(GenerateOptions({"rén", "人", {}}), "?"), 3);
}

TEST_F(FossilRestorerTest, EachQuestionHasOneAnswerAndAgreesWithTheSharedWords) {
    const auto& questions = loadData<FossilRestorerQuestionData>("fossil_restorer/questions.data")->Questions;
    for (const auto& question : questions) {
        SCOPED_TRACE(question.CorrectAnswer);
        const auto syllable = parseSyllable(question.Pinyin);
        ASSERT_TRUE(syllable && syllable->tone > 0 && findSound(syllable->sound()));
        if (const Word* word = findWord(question.CorrectAnswer)) EXPECT_EQ(word->pinyin, question.Pinyin);
        EXPECT_GE(question.WrongAnswers.size(), 3u);
        // The question itself is among the others, so this also proves that its own answer is not
        // listed as wrong. Characters that share its pinyin would be right as well, and so may not
        // be offered as wrong.
        for (const auto& other : questions)
            if (other.Pinyin == question.Pinyin)
                EXPECT_EQ(std::ranges::count(question.WrongAnswers, other.CorrectAnswer), 0);
    }
}

TEST_F(FossilRestorerTest, EachWrongStoneCostsOnceAndTheQuestionStays) {
    open("FossilRestorer", 3, true);
    tapButton("开始");
    answerRightly();
    const auto wrong = stones(false);
    // The score starts at 5. The first stone takes it to 2, a second tap on the same stone changes
    // nothing because it is locked, and another stone stops at 0 instead of -1.
    for (auto [stone, points] : {std::pair{0, 2}, {0, 2}, {1, 0}}) {
        tapOn(wrong[stone]->object());
        EXPECT_EQ(game().score(), points);
        EXPECT_TRUE(wrong[stone]->WrongIcon->object().shown());
    }
    answerRightly();
    EXPECT_EQ(game().score(), 5);
    // These are the same three objects as before, now dealt out for the next question.
    for (auto& stone : wrong) EXPECT_TRUE(stone->ItemButton->usable && !stone->WrongIcon->object().shown());
}

TEST_F(FossilRestorerTest, TheClockRunsThroughThePausesAndNothingFollowsTheEnd) {
    open("FossilRestorer");
    std::set<std::string> asked;
    const Picture firstFossil = game().dig->fossil->picture;
    for (int question = 0; question < 20; question++) {
        EXPECT_TRUE(asked.insert(game().currentQuestion.CorrectAnswer).second);
        answerRightly();
    }
    EXPECT_NE(game().dig->fossil->picture, firstFossil);
    EXPECT_LT(game().clock.left, 175);

    runSeconds(game().clock.left - 0.5);
    const std::string last = game().currentQuestion.CorrectAnswer;
    // The clip outlasts the half second left on the clock, so the round ends during the praise.
    // The answer still counts, 21 times 5 being 105, but its follow-up question must not appear.
    answerRightly();
    runSeconds(1);
    EXPECT_EQ(game().currentQuestion.CorrectAnswer, last);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：105");
    EXPECT_EQ(LocalPrefs::GetInt("FossilRestorerScore"), 105);
    tapButton("再玩一次");
    EXPECT_TRUE(game().asking() && game().score() == 0);
}

}  // namespace
}  // namespace literacy::fossil_restorer
