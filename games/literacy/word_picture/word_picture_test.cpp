/*
 * Checks the quiz's word data and plays its rounds through the real scene. The card() helper finds
 * a fitting or a wrong picture by comparing with the word on the screen, so the tests work with
 * any shuffle.
 */
#include "games/literacy/word_picture/word_picture.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::word_picture {
namespace {

class WordPictureTest : public GameTest {
protected:
    void SetUp() override {
        open("WordPicture");  // the host's flag doesn't start it
        tapButton("开始");
    }
    WordSGameManager& game() { return *findOne<WordSGameManager>(); }
    // Gives the first button whose picture fits, or the first that doesn't; at() throws if there
    // is none.
    WordSButtonItem& card(bool fitting) {
        const std::string picture = findWord(game().LetterText->text)->picture;
        int place = 0;
        while ((game().ButtonItems.at(place)->_image->picture.name() == picture) != fitting) place++;
        return *game().ButtonItems[place];
    }
};

TEST_F(WordPictureTest, WhatIsLeftOutAreWordsAndEnoughRemain) {
    // A misspelt entry would leave nothing out, and no one would notice.
    for (const std::string& text : game().Data->leftOut) EXPECT_TRUE(findWord(text)) << text;
    EXPECT_GT(game().Data->DataList().size(), 200u);
}

TEST_F(WordPictureTest, NoTwoWordsSoundAlike) {
    std::set<std::string> heard;
    for (const Word& word : game().Data->DataList()) {
        std::string toneless;
        // Tones are dropped, so even words that differ in tone alone count as alike.
        for (const Syllable& syllable : word.syllables()) toneless += syllable.plain();
        EXPECT_TRUE(heard.insert(toneless).second) << word.text;
    }
}

TEST_F(WordPictureTest, EveryAnswerLeadsToANewWordUntilTheTimeIsUp) {
    std::set<std::string> asked;
    runSeconds(0.4);
    // The wrong answer at 0 costs nothing, two right ones give 6, and the last wrong one leaves 5.
    for (auto [fitting, points] : {std::pair{false, 0}, {true, 3}, {true, 6}, {false, 5}}) {
        EXPECT_TRUE(asked.insert(game().LetterText->text).second);
        tapOn(card(fitting).object());
        // Comes while the result is showing and must not score.
        tapOn(card(true).object());
        EXPECT_EQ(game().score(), points);
        EXPECT_TRUE(card(true).mark->right->shown());
        EXPECT_EQ(card(false).mark->wrong->shown(), !fitting);
        runSeconds(1);
    }
    EXPECT_EQ(shell()->time->text, "115");

    // Half a second is left, so the time runs out during the one-second result. The answer still
    // counts: 5 + 3 = 8.
    runSeconds(game().clock.left - 0.5);
    const std::string last = game().LetterText->text;
    tapOn(card(true).object());
    runSeconds(1.2);
    EXPECT_EQ(game().LetterText->text, last);  // none comes behind the end page
    EXPECT_EQ(shell()->overScore->text, "8");
    EXPECT_EQ(LocalPrefs::GetInt("WordPictureHistory"), 8);
    tapButton("再玩一次");
    EXPECT_TRUE(game().asking());
}

TEST_F(WordPictureTest, TheWordIsRepeatedOnlyInSilence) {
    const float length = findSound(findWord(game().LetterText->text)->voice).length();
    Object& repeat = *findObject("BtnRepeat");
    runSeconds(length - 0.2);
    tapOn(repeat);
    // This is just past the end of the first playing. Had the early tap started the word again, it
    // would still be heard.
    runSeconds(0.25);
    EXPECT_FALSE(game().AudioSource->playing());
    tapOn(repeat);
    EXPECT_TRUE(game().AudioSource->playing());
}

}  // namespace
}  // namespace literacy::word_picture
