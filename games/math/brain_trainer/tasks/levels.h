#pragma once
// How hard each level of each kind of task is.
#include <array>
#include <string_view>
#include <vector>

namespace math::brain_trainer {

// Each kind of task reads the fields that it needs.
struct Level {
    static constexpr int totalLevelsInGame = 10;  // tasks to a level
    static constexpr float stepTimer = 0.006f;    // of the time bar, each second

    int maxValueOperand = 9;
    int maxOperatorCode = 2;
    std::string_view operators = "+";         // for the kinds that name theirs
    std::array<std::string_view, 4> pairs{};  // two symbols: on the left, right, upper and lower button

    int differentColorsOnScreen = 0, totalOperandsOnScreen = 0;
    int maxDifferentTypesOnScreen = 0, maxValueObjOnSide = 0;
    int numberDifferentOperandsOnScreen = 0, minOperandsOnScreen = 0, maxOperandsOnScreen = 0;
    int totalNumbers = 0, displayTimeSec = 0;  // one more number than that flashes
    int maxNumberSelectedCells = 0;
};

struct Levels {
    std::vector<Level> rows;
    Level other;  // for a number that is none of them

    int totalStagesInGame() const { return int(rows.size()); }
    const Level& operator()(int levelNumber) const {
        return levelNumber >= 1 && levelNumber <= totalStagesInGame() ? rows[levelNumber - 1] : other;
    }
};

extern const Levels MACalculationLevels, MAEquationLevels, MAChooseANumberLevels, MAChooseASymbolLevels,
    MAChoose2SymbolsLevels, MAThreeNumbersLevels, MAColorfulNumbersLevels, MACountingPicturesLevels,
    MAGroupCountingLevels, MAFlashingNumbersLevels, MAMinAndMaxLevels, MAMovingNumbersLevels,
    MAShiningNumbersLevels;

}  // namespace math::brain_trainer
