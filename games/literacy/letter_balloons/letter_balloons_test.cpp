/*
 * Plays the opened scene with simulated time. The first test goes through 30 questions and
 * compares the letters shown with the sound being played; the second follows the repeats of the
 * sound and loses all lives. The checks rest on exact delays, so changing those in the game or its
 * scene means changing the numbers here.
 */
#include "games/literacy/letter_balloons/letter_balloons.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::letter_balloons {
namespace {

class LetterBalloonsTest : public GameTest {
protected:
    void SetUp() override { open("LetterBalloons"); }
    ICManager& game() { return *ICManager::Instance; }
    Object& balloon(bool right) {
        for (auto& one : findAll<ICBallon>())
            if (one->IsCorrect == right) return one->object();
        throw std::logic_error("no such balloon");
    }
};

TEST_F(LetterBalloonsTest, TheSpokenLetterIsOnExactlyOneBalloon) {
    std::set<size_t> counts;
    for (int question = 1; question <= 30; question++) {
        // The letter is first spoken after 0.7 s; earlier, the source would not hold this round's
        // sound yet.
        runSeconds(0.8);
        std::set<std::string> letters;
        for (auto& one : findAll<ICBallon>()) {
            const std::string& letter = one->ItemLetter->text;
            EXPECT_TRUE(letters.insert(letter).second);
            const std::string voice = std::string("letter/") + char(std::tolower(letter[0]));
            EXPECT_EQ(one->IsCorrect, game().AuSouce->clip.name() == voice);
        }
        counts.insert(letters.size());
        tapOn(balloon(true));
        // Calls the handler directly, past the buttons that are switched off. None of it may
        // count, as the score below shows.
        for (auto& one : findAll<ICBallon>()) one->BallonOnClick();  // on their way out
        EXPECT_EQ(game().score(), 5 * question);
        runSeconds(4);
    }
    EXPECT_EQ(game().lives(), 3);
    // Thirty rounds are enough to meet each number of balloons, the smallest and the largest
    // included.
    EXPECT_EQ(counts, (std::set<size_t>{3, 4, 5}));
}

TEST_F(LetterBalloonsTest, TheLetterIsRepeatedUntilThreeWrongTapsEndTheGame) {
    auto spokenWithin = [&](double seconds) {
        // Clearing the clip first shows whether anything was set to play in the time that follows.
        game().AuSouce->clip = {};
        runSeconds(seconds);
        return bool(game().AuSouce->clip);
    };
    EXPECT_LT(game().RoundClip.length(), 0.75f);
    EXPECT_FALSE(spokenWithin(0.6));
    EXPECT_TRUE(spokenWithin(0.2));
    // 4.1 s into the round; the repeat is due at 0.7 + 3.5 = 4.2 s, which the next line crosses.
    EXPECT_FALSE(spokenWithin(3.3));
    EXPECT_TRUE(spokenWithin(0.2));

    // The first tap hides its balloon, so the second finds another wrong one.
    for (int twice = 0; twice < 2; twice++) tapOn(balloon(false));
    EXPECT_EQ(game().hearts->text->text, "1");
    tapOn(balloon(true));
    // The next round starts after 4 s and speaks at 4.7 s, so up to 4.6 s there must be silence.
    EXPECT_FALSE(spokenWithin(4.6));
    tapOn(balloon(false));
    // The game is over, so even the right balloon adds nothing to the 5 points.
    balloon(true).get<ICBallon>()->BallonOnClick();
    EXPECT_FALSE(spokenWithin(10));
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(game().score(), 5);
    EXPECT_EQ(LocalPrefs::GetInt("ICScore"), 5);
}

}  // namespace
}  // namespace literacy::letter_balloons
