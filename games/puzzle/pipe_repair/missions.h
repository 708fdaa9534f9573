#pragma once
// The missions with their levels, and how far the child has come in them.
#include "engine/draw/picture.h"
#include "engine/world/component.h"
#include "engine/world/content.h"
#include "games/puzzle/pipe_repair/pipe_board.h"

namespace puzzle::pipe_repair {

// A group of levels of one size, on its card in the mission list.
class RepairExpertMission : public Component {
public:
    int ID = -1;
    int numberOfCols = 6, numberOfRows = 8;
    int starsTimePeriod = 20;  // seconds; a level has four of them
    Picture firstGridCellBackground;
    Data<std::vector<RepairExpertLevel>> levels;

    CellBounds size() const { return {numberOfCols, numberOfRows}; }
    int levelCount() const { return int(levels->size()); }

    FIELDS(ID, numberOfCols, numberOfRows, starsTimePeriod, firstGridCellBackground, levels)
};

// Locks and stars, in the stored settings. Levels count from 1. Nothing is written before the first win.
namespace RepairExpertDataManager {
struct LevelData {
    bool isLocked = true;
    int starsNumber = 0;
};
LevelData FindLevelDataById(const RepairExpertMission& mission, int level);

// The new stars count, also when they are fewer than before.
void SaveDataOnLevelComplete(const std::vector<Ref<RepairExpertMission>>& missions,
                             const RepairExpertMission& played, int level, int stars);
}  // namespace RepairExpertDataManager

}  // namespace puzzle::pipe_repair
