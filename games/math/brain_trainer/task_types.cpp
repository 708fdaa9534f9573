/*
 * Holds the fixed table that ties each kind of task to its stored name, title, screen and levels.
 * taskTypes() hands out the whole table in its order, and findTaskType() scans it for one key.
 */
#include "games/math/brain_trainer/task_types.h"

namespace math::brain_trainer {
namespace {
// A new row also needs an entry in redAndBlueTexts() under the same key.
constexpr TaskType types[] = {
    {"Calculation", "Calculation", "加减运算", "SimpleScreen", &MACalculationLevels, 10},
    {"Choose a symbol", "ChooseASymbol", "选择符号", "SimpleScreen", &MAChooseASymbolLevels, 10},
    {"Choose a number", "ChooseANumber", "选择数字", "SimpleScreen", &MAChooseANumberLevels, 10},
    {"Counting pictures", "CountingPictures", "图片计数", "TwoMatrix3x4AndTextSymbolScreen",
     &MACountingPicturesLevels, 8},
    {"Moving numbers", "MovingNumbers", "移动数字", "MovingNumberScreen", &MAMovingNumbersLevels, 9},
    {"Flashing numbers", "FlashingNumbers", "闪烁数字", "SimpleScreen", &MAFlashingNumbersLevels, 9},
    {"Colorful numbers", "ColorfulNumbers", "彩色数字", "Matrix_6x4_Txt", &MAColorfulNumbersLevels, 8},
    {"Shining numbers", "ShiningNumbers", "高亮数字", "Matrix3x3", &MAShiningNumbersLevels, 5},
    {"Min and Max", "MinAndMax", "最大和最小", "Cross", &MAMinAndMaxLevels, 6},
    {"Group counting", "GroupCounting", "组数运算", "Matrix6x6", &MAGroupCountingLevels, 10},
    {"Three numbers", "ThreeNumbers", "三个数字", "SimpleScreen", &MAThreeNumbersLevels, 10},
    {"Equation", "Equation", "方程式", "SimpleScreen", &MAEquationLevels, 10},
    {"Choose 2 symbols", "Choose2Symbols", "选择俩符号", "SimpleScreen", &MAChoose2SymbolsLevels, 10},
};
}  // namespace

std::span<const TaskType> taskTypes() { return types; }

// Compares key and not word: "Choose a symbol" is found, "ChooseASymbol" is not. The pointer leads
// into the table, so it stays valid for the whole run and must not be deleted.
const TaskType* findTaskType(std::string_view key) {
    for (const TaskType& type : types)
        if (type.key == key) return &type;
    return nullptr;
}

}  // namespace math::brain_trainer
