/*
 * Plays the train game by dragging tiles onto cars, and checks its sentences, the moving and
 * judging of tiles, and a whole game. The helpers find a tile by the text of the car it belongs
 * to, so tests can speak of words and cars by number. Waiting times follow the rides of the train,
 * as tiles can be moved only between them.
 */
#include "games/literacy/word_train/word_train.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::word_train {
namespace {

class WordTrainTest : public GameTest {
protected:
    void SetUp() override {
        open("WordTrain");
        tapButton("开始");
        // Outlasts the train's entry, by default 0.5 seconds of delay and 3 of driving.
        runSeconds(4);
    }
    Ref<WTrainGameManager> game() { return findOne<WTrainGameManager>(); }
    Ref<WTrainChoiceItem> tileOf(int word) {
        // Hidden tiles are passed over, since they may still bear a word of an earlier sentence.
        for (auto& tile : game()->Choices)
            if (tile->object().shown() && tile->ChoiceText->text == game()->Bodys[word]->word->text)
                return tile;
        return {};
    }
    void load(int word, int car) {
        dragOver(tileOf(word)->object(), {Vec2(960, 200), placeOnScreen(game()->Bodys[car]->object())});
    }
    void loadAll(int shift) {
        // Shift 0 loads each word rightly. Shift 1 puts three words on cars 1, 2 and 0.
        for (int i = 0; i < game()->_textCount; i++) load(i, (i + shift) % game()->_textCount);
    }
};

TEST_F(WordTrainTest, EverySentenceFitsTheTrainAndIsHeard) {
    std::set<std::string> voices;
    for (const Word& sentence : wordList(game()->TextData)) {
        const size_t words = wordsOf(sentence.english).size();
        // The train has four cars, and deal would drop the words beyond them.
        EXPECT_TRUE(words == 3 || words == 4) << sentence.english;
        EXPECT_TRUE(findSound(sentence.englishVoice)) << sentence.english;
        EXPECT_TRUE(voices.insert(sentence.englishVoice).second) << sentence.english;
    }
    EXPECT_GE(voices.size(), 100u);

    EXPECT_FALSE(game()->Train->AudioSource->playing());  // only when the child asks
    tapButton("Horn");
    EXPECT_TRUE(game()->Train->AudioSource->playing());
}

TEST_F(WordTrainTest, TilesMoveUntilAllAreLoadedAndAreJudgedOnce) {
    load(0, 1);
    load(1, 1);
    EXPECT_FALSE(tileOf(1)->car());  // that car is full
    load(0, 0);
    EXPECT_TRUE(tileOf(0)->IsCorrect());
    dragOver(tileOf(0)->object(), {Vec2(960, 900)});
    EXPECT_EQ(tileOf(0)->object().parent(), tileOf(0)->ChoiceParent);

    loadAll(1);
    // The last tile loaded has brought the verdict, so this drag must no longer move anything.
    dragOver(tileOf(0)->object(), {Vec2(960, 900)});
    EXPECT_TRUE(tileOf(0)->car() && tileOf(0)->car()->word->object().shown());
    EXPECT_TRUE(game()->Records->child(0).get<VerdictMark>()->wrong->on());
    // One ride out and one in, 3.5 seconds each, bring the second sentence.
    runSeconds(7.3);
    EXPECT_TRUE(game()->asking() && game()->score() == 0 && game()->_textIndex == 2);
}

TEST_F(WordTrainTest, EightRightSentencesMakeAGame) {
    std::set<int> lengths;
    for (int i = 0; i < 8; i++) {
        ASSERT_TRUE(game()->asking());
        lengths.insert(game()->_textCount);
        EXPECT_EQ(game()->Bodys[3]->object().shown(), game()->_textCount == 4);
        loadAll(0);
        EXPECT_TRUE(game()->Records->child(i).get<VerdictMark>()->right->on());
        runSeconds(7.4);
    }
    // Both three and four words must have come up among the eight sentences, so showing and hiding
    // the last car is tried.
    EXPECT_EQ(lengths.size(), 2u);
    EXPECT_EQ(shell()->overScore->text + " " + shell()->overBest->text, "120 历史最佳：120");
    EXPECT_EQ(LocalPrefs::GetInt("WordTrainHistory"), 120);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

}  // namespace
}  // namespace literacy::word_train
