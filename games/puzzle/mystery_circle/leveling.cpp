/*
 * Makes the rows that rise into the board, at random by score or from a fixed list for the
 * tutorial. levelOf() turns the score into a line of the table, and MakeLine_Left() draws from its
 * chances; MakeLine_Right() mirrors such a row. Rows come out without ids, which have to be set
 * before a board takes them in.
 */
#include "games/puzzle/mystery_circle/leveling.h"

#include <array>

#include "engine/base/random.h"

namespace puzzle::mystery_circle {

namespace {
// Chances out of 100.
struct Level {
    int fromScore;
    std::array<int, 4> widths;  // 1 to 4 cells
    std::array<int, 3> kinds;   // ordinary, bomb, stone
};
// clang-format off
constexpr Level levels[] = {
    {    0, {58, 40,  2,  0}, {100, 0, 0}},
    {  401, {55, 41,  4,  0}, { 97, 3, 0}},
    { 1501, {46, 43, 10,  1}, { 98, 2, 0}},
    { 3501, {40, 44, 14,  2}, { 98, 2, 0}},
    { 5001, {38, 42, 17,  3}, { 97, 3, 0}},
    { 7001, {34, 39, 20,  7}, { 96, 3, 1}},
    {10001, {31, 36, 23, 10}, { 94, 4, 2}},
    {14001, {27, 32, 26, 15}, { 92, 5, 3}},
    {19001, {26, 28, 29, 17}, { 90, 6, 4}},
    {25001, {23, 27, 32, 18}, { 88, 7, 5}},
    {30001, {21, 25, 35, 19}, { 86, 8, 6}},
};
// clang-format on
constexpr std::array Level_Hole{40, 40, 20};  // 1 to 3 empty cells
}  // namespace

int MysteryCircle_Leveling::levelOf(int score) {
    // Counts the thresholds reached: at 1600 these are 0, 401 and 1501, so the level is 2. The
    // score must not be negative, or the result is -1.
    return int(std::ranges::count_if(levels, [score](const Level& one) { return score >= one.fromScore; })) -
           1;
}

Row MysteryCircle_Leveling::LineReturn(int score) {
    return randomInt(0, 2) == 1 ? MakeLine_Right(levelOf(score)) : MakeLine_Left(levelOf(score));
}

Row MysteryCircle_Leveling::MakeLine_Left(int level) {
    Row row;
    int holes = 1 + pickWeighted(Level_Hole);
    // Holes not yet placed stay reserved at the right end. Stepping over one leaves column + holes
    // unchanged, so a row keeps its 1 to 3 gaps and is never full.
    for (int column = 0; column + holes < gridWidth;) {
        if (holes > 0 && randomInt(0, 2) == 0) {
            column++;
            holes--;
            continue;
        }
        int width = 0;
        // With column 5 and one hole left, at most 2 cells fit. Width 1 fits here and has a chance
        // at every level, so the drawing comes to an end.
        do width = 1 + pickWeighted(levels[level].widths);
        while (column + width + holes > gridWidth);
        row.push_back({column, width, Kind(pickWeighted(levels[level].kinds))});
        column += width;
    }
    return row;
}

Row MysteryCircle_Leveling::MakeLine_Right(int level) {
    Row row = MakeLine_Left(level);
    // Column 5 with width 2 becomes column 1.
    for (Block& one : row) one.column = gridWidth - one.column - one.width;
    return row;
}

// Each block: its column and its width.
void MysteryCircle_Leveling::MakeTutorialBlock() {
    TutorialHurdleList = {
        {{0, 2}, {5, 2}, {7, 1}},
        {{0, 3}, {5, 2}, {7, 1}},
        {{0, 1}, {1, 3}, {6, 1}},
        {{0, 2}, {2, 4}},
        {{1, 3}, {6, 1}, {7, 1}},
        {{0, 1}, {1, 2}, {6, 2}},
        {{0, 2}, {3, 1}},
        {{0, 1}, {2, 1}, {3, 3}, {6, 2}},
        {{0, 1}, {2, 1}, {4, 4}},
        {{0, 2}, {2, 1}, {3, 1}, {6, 1}, {7, 1}},
        {{0, 3}, {3, 1}, {5, 1}, {6, 2}},
        {{1, 2}, {3, 2}, {5, 2}},
        {{0, 2}, {3, 3}, {6, 1}, {7, 1}},
        {{1, 2}, {4, 1}, {5, 3}},
    };
}

Row MysteryCircle_Leveling::TutorialLineReturn() {
    // An empty list makes at() throw.
    Row row = TutorialHurdleList.at(0);
    TutorialHurdleList.pop_front();
    return row;
}

}  // namespace puzzle::mystery_circle
