#pragma once
// Draws stages: blocks in mirrored patterns between the bases, and who comes out of these. The test plays
// each drawn one in the game itself and keeps those that most hands win. To write stages.data and
// layouts.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='TankBattle.DISABLED_WriteStages'
#include <optional>

#include "engine/base/random.h"
#include "games/shooting/tank_battle/field.h"
#include "games/shooting/tank_battle/stages.h"

namespace shooting::tank_battle {

constexpr int stageCount = 80;

// How many patterns of each kind of block a stage has.
struct Recipe {
    int from;       // the stage that brings it
    int until = 0;  // the last one; 0: for ever
    int boxes = 0, puddles = 0, leaves = 0, tubs = 0, trees = 0, tyres = 0;
    bool twoBases = false;
};
const Recipe& recipeAfter(const Recipe* last, int number, Random& chance);

struct DrawnStage {
    Stage stage;
    std::vector<BlockRecord> blocks;
    std::string layout() const;  // as layouts.data has it
};
// Nothing when no way leads from base to base, or it looks too much like the one before. A milder one has the
// others of so many stages earlier.
std::optional<DrawnStage> drawStage(int number, const Recipe& recipe, const DrawnStage* before,
                                    Random& chance, int milder = 0);

}  // namespace shooting::tank_battle
