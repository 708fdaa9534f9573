/*
 * Builds the table of levels for each kind of task. The small functions ahead of the tables set
 * only the fields that their kind needs, and the rest keep the defaults of Level. Rows stand in
 * order of play, level 1 first, and the last entry of each table serves the numbers that have no
 * row. The tables are filled at program start, so no static initializer elsewhere may count on
 * them.
 */
#include "games/math/brain_trainer/tasks/levels.h"

namespace math::brain_trainer {
namespace {
using Pairs = decltype(Level::pairs);
constexpr Pairs plusAndMinus = {"+-", "-+", "++", "--"};
constexpr Pairs timesAndBy = {"x/", "/x", "xx", "//"};
constexpr Pairs mixed = {"x-", "/+", "x+", "/-"};

Level upTo(int largest, int lastOperator) {
    return {.maxValueOperand = largest, .maxOperatorCode = lastOperator};
}
// The operators are kept as a view, not a copy, so only literals or other text that outlives the
// table may be passed.
Level upTo(int largest, std::string_view operators) {
    return {.maxValueOperand = largest, .operators = operators};
}
Level upTo(int largest, const Pairs& pairs) { return {.maxValueOperand = largest, .pairs = pairs}; }

// The fields are named in the order Level declares them, as C++ demands, and not in that of the
// arguments.
Level colors(int colors, int numbers, int largest) {
    return {.maxValueOperand = largest, .differentColorsOnScreen = colors, .totalOperandsOnScreen = numbers};
}
Level pictures(int kinds, int mostInGroup, int lastOperator) {
    return {.maxOperatorCode = lastOperator,
            .maxDifferentTypesOnScreen = kinds,
            .maxValueObjOnSide = mostInGroup};
}
Level group(int ofSecond, int fewest, int most) {
    return {.numberDifferentOperandsOnScreen = ofSecond,
            .minOperandsOnScreen = fewest,
            .maxOperandsOnScreen = most};
}
// The first number comes on top: flashes(3, 2) gives four numbers of two seconds each.
Level flashes(int afterFirst, int seconds) { return {.totalNumbers = afterFirst, .displayTimeSec = seconds}; }
Level shining(int cells) { return {.maxNumberSelectedCells = cells}; }
}  // namespace

// Level 7 takes the seventh row, up to 1000, while 0 or 11 falls back on the last entry, up to 10.
const Levels MACalculationLevels = {{upTo(10, 2), upTo(20, 2), upTo(50, 4), upTo(100, 2), upTo(20, 4),
                                     upTo(500, 2), upTo(1000, 2), upTo(20, 2), upTo(10, 2), upTo(10, 2)},
                                    upTo(10, 2)};

const Levels MAEquationLevels = {{upTo(20, "+"), upTo(20, "+-"), upTo(100, "+"), upTo(100, "x/"),
                                  upTo(100, "+-"), upTo(100, "+-"), upTo(100, "+-x/")},
                                 upTo(20, "+")};

const Levels MAChooseANumberLevels = {
    {upTo(10, "+-"), upTo(20, "+-"), upTo(10, "x/"), upTo(100, "+-"), upTo(10, "x/"), upTo(500, "+-"),
     upTo(1000, "+-"), upTo(500, "x/"), upTo(500, "+-x/"), upTo(1000, "+-x/")},
    upTo(10, "+")};

const Levels MAChooseASymbolLevels = {{upTo(10, 2), upTo(20, 2), upTo(50, 4), upTo(100, 2), upTo(20, 4),
                                       upTo(500, 2), upTo(1000, 2), upTo(30, 4), upTo(40, 4), upTo(50, 4)},
                                      upTo(10, 2)};

const Levels MAChoose2SymbolsLevels = {{upTo(20, plusAndMinus), upTo(30, timesAndBy), upTo(50, plusAndMinus),
                                        upTo(100, plusAndMinus), upTo(30, mixed)},
                                       upTo(1, plusAndMinus)};

const Levels MAThreeNumbersLevels = {{upTo(20, "+"), upTo(20, "+-"), upTo(100, "+"), upTo(20, "x/"),
                                      upTo(100, "+-"), upTo(100, "+-"), upTo(100, "+-x/")},
                                     upTo(20, "+")};

const Levels MAColorfulNumbersLevels = {
    {colors(2, 4, 10), colors(2, 6, 10), colors(2, 8, 10), colors(3, 6, 20), colors(3, 8, 20),
     colors(4, 8, 20), colors(4, 10, 20), colors(4, 12, 20)},
    colors(2, 4, 10)};

// No side may hold more than 12, since the screen has twelve cells for a group.
const Levels MACountingPicturesLevels = {
    {pictures(1, 8, 1), pictures(2, 8, 1), pictures(3, 8, 2), pictures(1, 12, 2), pictures(2, 12, 2),
     pictures(3, 12, 2), pictures(4, 12, 2), pictures(5, 12, 2)},
    pictures(2, 12, 2)};

const Levels MAGroupCountingLevels = {
    {group(0, 3, 5), group(0, 4, 7), group(0, 5, 10), group(1, 4, 8), group(2, 5, 8), group(1, 4, 7),
     group(2, 6, 10), group(3, 8, 12), group(4, 8, 15), group(5, 11, 20)},
    group(0, 3, 5)};

// The fifth row shows eight numbers for a second each with seven blanks of 0.7 between them, about
// 12.9 seconds before the answers come.
const Levels MAFlashingNumbersLevels = {
    {flashes(3, 2), flashes(4, 2), flashes(5, 2), flashes(6, 1), flashes(7, 1), flashes(5, 2), flashes(6, 1),
     flashes(7, 1), flashes(7, 1)},
    flashes(3, 2)};

const Levels MAMinAndMaxLevels = {
    {upTo(10, 2), upTo(20, 2), upTo(50, 2), upTo(100, 2), upTo(30, 4), upTo(50, 4)}, upTo(10, 2)};

const Levels MAMovingNumbersLevels = {
    {upTo(20, "+"), upTo(100, "+-"), upTo(100, "+-"), upTo(100, "+-"), upTo(100, "x/"), upTo(100, "+-x/"),
     upTo(100, "+-"), upTo(100, "x/"), upTo(100, "+-x/")},
    upTo(20, "+")};

// The digits that shine are among nine, so the argument can't usefully pass 9.
const Levels MAShiningNumbersLevels = {{shining(2), shining(3), shining(4), shining(5), shining(6)},
                                       shining(2)};

}  // namespace math::brain_trainer
