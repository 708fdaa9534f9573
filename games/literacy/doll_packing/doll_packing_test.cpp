/*
 * Plays the packing game in its real scene and checks its question data. The helpers wait for a
 * right or wrong doll to ride into view, then drag it to the box or keep it in the hand, so that
 * the tests can let the belt move, clear or stop meanwhile. Scores and places expected here follow
 * from the default points, speed and spacing.
 */
#include "games/literacy/doll_packing/doll_packing.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/kit/words.h"

namespace literacy::doll_packing {
namespace {

class DollPackingTest : public GameTest {
protected:
    void SetUp() override { open("SupermarketPacker"); }
    Ref<SPGameManager> game() { return findOne<SPGameManager>(); }
    Vec2 box() { return placeOnScreen(game()->box->object()); }
    // Lets the game run in half-second steps until such a doll is within 900 of the middle. Once
    // the quiz has ended it returns none, and pack and hold use the result unchecked, so they need
    // a running game.
    Ref<SPDoll> await(bool right) {
        for (; game()->running(); runSeconds(0.5))
            for (auto& doll : game()->conveyor->activeDolls)
                if (doll->IsCorrect == right && std::abs(doll->x()) < 900) return doll;
        return {};
    }
    void pack(bool right) { dragOver(await(right)->object(), {Vec2(960, 400), box()}); }
    void hold(Object& doll) { carry(placeOnScreen(doll), {box()}); }
};

TEST_F(DollPackingTest, EveryQuestionIsHeardAndHasOneAnswer) {
    std::set<std::string> asked;
    for (const QuestionItem& question : *game()->questionData) {
        SCOPED_TRACE(question.CorrectCharacter);
        EXPECT_TRUE(asked.insert(question.CorrectCharacter).second);
        EXPECT_TRUE(question.PronunciationClip());
        if (const Word* known = findWord(question.CorrectCharacter))
            EXPECT_EQ(known->pinyin, question.Pinyin);
        // A confusing character that sounds like the answer would be a second right one.
        // Characters that the word list does not know are passed over.
        for (const std::string& other : question.ConfusionCharacters)
            if (const Word* known = findWord(other)) EXPECT_NE(known->pinyin, question.Pinyin);
    }
    EXPECT_GE(asked.size(), 100u);
}

TEST_F(DollPackingTest, TheStreamIsEvenAndAWrongDollRejoinsIt) {
    std::vector<int> places;
    for (auto& doll : game()->conveyor->activeDolls) places.push_back(int(std::round(doll->x() / 10)) * 10);
    // Half the screen's 960 and the edge offset of 500 give the start at -1460; the others follow
    // at steps of 300.
    EXPECT_EQ(places, (std::vector{-1460, -1160, -860, -560, -260}));

    pack(true);
    const auto doll = await(false);
    const float from = doll->x();
    hold(doll->object());
    runSeconds(2);
    EXPECT_TRUE(game()->box->boxGlowObj->on());
    letGo();
    EXPECT_TRUE(same(doll->object().position(), doll->seat->position()));
    // Two seconds at speed 100 make 200, and the belt also moves a little while the doll is being
    // carried to the box.
    EXPECT_NEAR(doll->x() - from, 215, 5);
    // The right doll brought 3 points and this wrong one took them; the next wrong one finds 0 and
    // must not go below it.
    EXPECT_TRUE(game()->box->boxOpenObj->on() && game()->score() == 0);
    pack(false);
    EXPECT_EQ(game()->score(), 0);

    tapButton("BtnSetting");
    const float held = doll->x();
    runSeconds(1);
    EXPECT_EQ(doll->x(), held);
    tapButton("继续");
    runSeconds(60);
    // Dolls stand 300 apart between -1460 and 1560, where they are taken off. That stretch of 3020
    // has room for 10 or 11 of them, depending on the moment, and both pass.
    EXPECT_NEAR(double(game()->conveyor->activeDolls.size()), 10.5, 0.5);
}

TEST_F(DollPackingTest, FiveDollsBringTheNextQuestionAndLateDropsCountNothing) {
    const std::string first = game()->currentQuestion.CorrectCharacter;
    game()->conveyor->RightTextProbability = 1;
    for (int i = 0; i < 4; i++) pack(true);
    runSeconds(7);
    pack(true);
    EXPECT_TRUE(game()->box->boxClosedObj->on());
    // The clearing takes the doll out of the hand, so letting go afterwards must not count for the
    // new round.
    hold(await(true)->object());  // while the belt is cleared
    runSeconds(3);
    letGo();
    EXPECT_NE(game()->currentQuestion.CorrectCharacter, first);
    EXPECT_EQ(game()->currentRoundCollectCount, 0);
    for (auto& doll : game()->conveyor->activeDolls)
        EXPECT_TRUE(same(doll->object().position(), doll->seat->position()));

    runSeconds(game()->clock.left - 0.4);
    EXPECT_EQ(shell()->time->text, "1");
    // The time runs out with this doll in the hand, so the score stays at the 15 of five dolls.
    hold(await(true)->object());
    runSeconds(1);
    letGo();
    EXPECT_EQ(game()->score(), 15);
    EXPECT_EQ(shell()->overScore->text + " " + shell()->overBest->text, "15 历史最佳：15");
    EXPECT_EQ(LocalPrefs::GetInt("SupermarketPackerScore"), 15);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(DollPackingTest, ASixthDollChangesTheQuestionOnceMore) {
    game()->conveyor->RightTextProbability = 1;
    // In 40 seconds the belt moves 4000, more than its whole length, so the mixed dolls of the
    // start are gone.
    runSeconds(40);  // the belt is full of right ones
    for (int i = 0; i < 5; i++) pack(true);
    runSeconds(0.7);
    pack(true);
    std::set<std::string> shown;
    // Looks before each step, so the first question is caught as well. The fifth and the sixth
    // doll each bring a new one, which makes three, and six dolls give 18 points.
    for (int i = 0; i < 200; i++, runSeconds(1.0 / 60))
        shown.insert(game()->currentQuestion.CorrectCharacter);
    EXPECT_EQ(game()->score(), 18);
    EXPECT_EQ(shown.size(), 3u);
}

}  // namespace
}  // namespace literacy::doll_packing
