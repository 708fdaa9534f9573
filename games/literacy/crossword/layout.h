#pragma once
// A crossword's words and the cells that they take. x grows to the right and y upward.
#include "engine/base/json.h"
#include "games/kit/cell_board.h"

namespace literacy::crossword {

struct ConjunctionsWordHintPair {
    std::string Word, Hint;
    std::string picture{}, voice{};
    RECORD(Word, Hint, picture, voice)
};

struct ConjunctionsWordVector {
    int x = 0, y = 0;  // of its first letter
    bool IsDown = false;
    ConjunctionsWordHintPair WordHintPair;
    RECORD(x, y, IsDown, WordHintPair)

    Cell OriginPosition() const { return {x, y}; }
    Cell step() const { return IsDown ? Cell{0, -1} : Cell{1, 0}; }
    std::vector<Cell> OccupiedPositions() const;                      // in the order of its letters
    std::vector<Cell> InfluencedPositions() const;                    // those that touch it
    bool CheckForOverlap(const ConjunctionsWordVector& given) const;  // it crosses or touches
};

// One level. The order of its words is that of the numbers and the clues.
struct ConjunctionsConfigurationData {
    std::string CrosswordName;
    std::vector<ConjunctionsWordVector> WordVectors;
    RECORD(CrosswordName, WordVectors)
};
using Levels = std::vector<ConjunctionsConfigurationData>;

// A level on its grid, whose lower left cell is (0, 0).
struct ConjunctionsLayout {
    static constexpr char nothing = '\0', besideWord = '$';

    ConjunctionsLayout() = default;
    explicit ConjunctionsLayout(std::vector<ConjunctionsWordVector> words);

    std::vector<ConjunctionsWordVector> wordVectors;  // moved onto the grid
    std::vector<int> numbers;                         // of the words; two that begin on one cell share theirs
    CellBoard<char> crosswordLetters;                 // where words cross, the first one's letter
    int width = 0, height = 0;

    bool hasLetter(Cell cell) const;
    std::vector<Cell> cells() const;  // column by column, each from the bottom up
};

}  // namespace literacy::crossword
