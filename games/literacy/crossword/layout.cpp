#include "games/literacy/crossword/layout.h"

#include "games/kit/cell_corners.h"
#include "games/kit/holds.h"

namespace literacy::crossword {

std::vector<Cell> ConjunctionsWordVector::OccupiedPositions() const {
    std::vector<Cell> cells;
    for (int i = 0; i < int(WordHintPair.Word.size()); i++) cells.push_back(OriginPosition() + step() * i);
    return cells;
}

std::vector<Cell> ConjunctionsWordVector::InfluencedPositions() const {
    const Cell side = IsDown ? Cell{-1, 0} : Cell{0, 1};
    const std::vector<Cell> own = OccupiedPositions();
    std::vector<Cell> cells;
    for (Cell cell : own) {
        cells.insert(cells.end(), {cell + side, cell - side});
        if (cell == own.front()) cells.push_back(cell - step());
        else if (cell == own.back()) cells.push_back(cell + step());
    }
    return cells;
}

bool ConjunctionsWordVector::CheckForOverlap(const ConjunctionsWordVector& given) const {
    const std::vector<Cell> theirs = given.OccupiedPositions();
    auto isTheirs = [&](Cell cell) { return holds(theirs, cell); };
    return std::ranges::any_of(InfluencedPositions(), isTheirs) ||
           std::ranges::any_of(OccupiedPositions(), isTheirs);
}

ConjunctionsLayout::ConjunctionsLayout(std::vector<ConjunctionsWordVector> words)
    : wordVectors(std::move(words)) {
    std::vector<Cell> taken;
    for (const auto& word : wordVectors)
        std::ranges::copy(word.OccupiedPositions(), std::back_inserter(taken));
    if (taken.empty()) return;
    const auto [low, high] = cornersOf(taken);
    // Words that keep away from 0 get that much room on both sides.
    width = high.x + std::abs(low.x) + 1;
    height = high.y + std::abs(low.y) + 1;
    crosswordLetters = CellBoard<char>(width, height, nothing);

    int counter = 1;
    for (auto word = wordVectors.begin(); word != wordVectors.end(); ++word) {
        word->x -= std::min(low.x, 0);
        word->y -= std::min(low.y, 0);
        const std::vector<Cell> own = word->OccupiedPositions();
        for (size_t i = 0; i < own.size(); i++)
            if (!hasLetter(own[i])) crosswordLetters[own[i]] = word->WordHintPair.Word[i];
        for (Cell cell : word->InfluencedPositions())
            if (crosswordLetters.contains(cell) && !hasLetter(cell)) crosswordLetters[cell] = besideWord;

        const auto twin =
            std::ranges::find(wordVectors, word->OriginPosition(), &ConjunctionsWordVector::OriginPosition);
        numbers.push_back(twin == word ? counter++ : numbers[twin - wordVectors.begin()]);
    }
}

bool ConjunctionsLayout::hasLetter(Cell cell) const {
    return crosswordLetters[cell] != nothing && crosswordLetters[cell] != besideWord;
}

std::vector<Cell> ConjunctionsLayout::cells() const {
    std::vector<Cell> all;
    for (int x = 0; x < width; x++)
        for (int y = 0; y < height; y++) all.push_back({x, y});
    return all;
}

}  // namespace literacy::crossword
