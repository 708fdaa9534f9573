#include "games/literacy/crossword/crossword.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::crossword {
namespace {
constexpr const char* unlockedKey = "VHConjunctionsMaxUnlockedLevel";

class CrosswordTest : public GameTest {
protected:
    Ref<ConjunctionsGameManager> game() { return findOne<ConjunctionsGameManager>(); }
    ConjunctionsGridManager& grid() { return *game()->GridManager; }
    Ref<ConjunctionsLetterTile> tile(int word, int letter) {
        return grid()._wordTiles[word]._letterTiles[letter];
    }
    void tapKey(char letter) { tapOn(game()->keys->child(std::toupper(letter) - 'A')); }

    // "cat" across and "cow" down from one cell; the draws go column by column, upward, and 0 leaves a cell
    // open.
    void startSmall(std::initializer_list<double> draws) {
        open("Crossword");
        const ConjunctionsWordHintPair cat{"cat", "猫", "emoji/cat", "word/animals/cat"},
            cow{"cow", "牛", "emoji/cow", "word/animals/cow"};
        sharedRandom().script(draws);
        game()->StartGame(std::make_shared<Levels>(Levels{{"", {{0, 0, false, cat}, {0, 0, true, cow}}}}), 0);
        runSeconds(0.1);
    }
    void solve() {
        for (auto& word : grid()._wordTiles)
            for (auto& tile : word._letterTiles) {
                if (tile->HasExpectedInput()) continue;
                tapOn(tile->object());
                tapKey(tile->ExpectedInput);
            }
        tapButton("BtnSubmit");
        runSeconds(2.2);
        ASSERT_TRUE(shell()->overPage->shown());
    }
};

TEST_F(CrosswordTest, SolvingOpensTheNextLevelAndTheLastOneLeadsToTheFirst) {
    open("Crossword");
    EXPECT_FALSE(findControl("2") && findControl("2")->usable);
    tapButton("1");
    solve();
    EXPECT_EQ(LocalPrefs::GetInt(unlockedKey), 1);
    tapButton("下一关");
    EXPECT_TRUE(game()->LevelText->text.starts_with("第2关"));

    const int count = int(game()->Configuration->size());
    LocalPrefs::SetInt(unlockedKey, count - 1);
    tapButton("BtnSetting");
    tapButton("BtnHome");
    tapButton("BtnBefore");
    tapButton(std::to_string(count));
    solve();
    tapButton("下一关");
    EXPECT_EQ(game()->CurrentLevelIndex, 0);
    solve();
    EXPECT_EQ(LocalPrefs::GetInt(unlockedKey), count);
}

TEST_F(CrosswordTest, ClicksOnACrossingTakeItsWordsInTurn) {
    startSmall({0, 0, 1, 0, 0});  // also where their letter is given
    ASSERT_TRUE(tile(0, 0)->HasExpectedInput());
    for (const char* word : {"cow", "cat", "cow"}) {
        tapOn(tile(0, 0)->object());
        EXPECT_EQ(grid()._selectedWordTile->WordHint.Word, word);
    }
    EXPECT_EQ(tile(1, 2)->face->color, grid()._selectedTileColor);
    EXPECT_EQ(tile(0, 2)->face->color, grid()._tileColor);
    EXPECT_EQ(grid()._wordTiles[1].clue->text, "1. 牛");
    tapOn(game()->LevelText->object());
    EXPECT_FALSE(grid()._selectedWordTile);
}

TEST_F(CrosswordTest, TypingGoesRoundTheWordAndPassesLockedCells) {
    startSmall({0, 0, 0, 1, 0});  // the "a" is given
    tapOn(tile(0, 2)->object());
    input.feed(TextTyped{"Txz"});
    runSeconds(0.7);
    EXPECT_EQ(grid()._selectedLetterTile, tile(0, 1));
    EXPECT_TRUE(tile(0, 1)->HasExpectedInput());
    EXPECT_EQ(tile(0, 0)->CurrentInput(), 'Z');
    runSeconds(0.2);
    EXPECT_EQ(tile(0, 0)->CurrentInput(), '\0');
    EXPECT_EQ(tile(0, 0)->face->color, Color::red);

    tapButton("BtnSubmit");
    EXPECT_TRUE(game()->IsGameActive && tile(0, 0)->IsActive && !tile(0, 1)->IsActive &&
                !tile(0, 2)->IsActive);
    tapOn(tile(0, 0)->object());
    tapOn(tile(0, 0)->object());
    tapKey('c');
    EXPECT_EQ(grid()._selectedLetterTile, tile(0, 0));
}

TEST_F(CrosswordTest, AWordIsSpeltOverGivenLettersAndGoesOnWhereOneWasErased) {
    startSmall({0, 0, 0, 1, 0});  // the "a" is given
    for (int i = 0; i < 2; i++) tapOn(tile(0, 0)->object());
    for (const char* typed : {"xa", "cat"}) {
        input.feed(TextTyped{typed});
        runSeconds(1);
    }
    EXPECT_TRUE(grid()._wordTiles[0].IsWordComplete());
    EXPECT_EQ(tile(0, 0)->face->color, grid()._selectedTileColor);

    startSmall({0, 0, 0, 1, 0});
    for (int i = 0; i < 2; i++) tapOn(tile(0, 0)->object());
    input.feed(TextTyped{"ct"});
    runSeconds(1);
    EXPECT_TRUE(grid()._wordTiles[0].IsWordComplete());

    startSmall({0, 0, 0, 0, 0});  // a quick hand goes once round the word
    for (int i = 0; i < 2; i++) tapOn(tile(0, 0)->object());
    for (const char* typed : {"x", "a", "t", "c"}) {
        input.feed(TextTyped{typed});
        runSeconds(0.35);
    }
    EXPECT_TRUE(grid()._wordTiles[0].IsWordComplete());
}

TEST_F(CrosswordTest, AnErasedLetterLeavesATappedCellChosen) {
    for (double held : {0.1, 0.5}) {
        startSmall({0, 0, 0, 0, 0});
        tapOn(tile(0, 0)->object());
        input.feed(TextTyped{"x"});
        runSeconds(0.5);
        holdAt(middleOnScreen(tile(0, 2)->object()), held);
        runSeconds(0.5);
        EXPECT_FALSE(tile(0, 0)->CurrentInput());
        EXPECT_EQ(grid()._selectedLetterTile, tile(0, 2));
    }
}

TEST_F(CrosswordTest, ALetterPutRightInTimeStays) {
    startSmall({0, 0, 0, 0, 0});
    for (char letter : {'x', 't'}) {
        tapOn(tile(0, 2)->object());
        tapKey(letter);
    }
    runSeconds(1);
    EXPECT_TRUE(tile(0, 2)->HasExpectedInput());

    startSmall({0, 0, 0, 1, 1});  // the other two are given
    for (int i = 0; i < 2; i++) tapOn(tile(0, 0)->object());
    input.feed(TextTyped{"xc"});
    runSeconds(1);
    EXPECT_TRUE(tile(0, 0)->HasExpectedInput());
}

TEST_F(CrosswordTest, OneLetterAtLeastIsLeftToTheChild) {
    startSmall({1, 2, 1, 2, 1});
    EXPECT_FALSE(grid().IsCrosswordComplete());
}

}  // namespace
}  // namespace literacy::crossword
