#pragma once
// Levels, the colours that fill a board, and the groups on it; without a screen.
#include "engine/base/json.h"
#include "engine/base/random.h"
#include "games/kit/cell_board.h"

namespace sorting::arrow_rush {

constexpr int kMaxColorNumber = 8, noColor = -1;
constexpr int kMaxTargetOnScreen = 3;
constexpr int MAX_ROW = 6, MAX_COL = 9;

struct ArrowRushLevelDesignData {
    struct LevelTarget {
        int colorIndex = noColor;  // none: drawn when the level opens
        int targetAmount = 10;
        float spawnRate = 1;
        RECORD(colorIndex, targetAmount, spawnRate)
    };
    struct SpawnProbability {
        int number;
        float probability;
    };

    int movesLimit = 10, maxRow = MAX_ROW, maxCol = MAX_COL;
    int totalColor = 5;  // those of the targets, and others to fill up
    std::vector<LevelTarget> Targets;

    bool empty() const { return Targets.empty(); }
    RECORD(movesLimit, maxRow, maxCol, totalColor, Targets)
};
using LevelList = std::vector<ArrowRushLevelDesignData>;
using Wanted = std::array<int, kMaxColorNumber>;  // how many arrows the visible targets still need

// From 0. An empty entry, or one past the end, replays a level of the later half before it.
ArrowRushLevelDesignData levelEntry(const LevelList& levels, int level, Random& source = sharedRandom());

// The colours that come onto the board, each with its weight.
class SpawnList {
public:
    SpawnList() = default;
    // Gives each target that has no colour one of its own.
    explicit SpawnList(ArrowRushLevelDesignData& level, Random& source = sharedRandom());

    int GetRandomColor(Random& source = sharedRandom()) const;
    void OnTargetFinished(int colIndex);

    std::vector<ArrowRushLevelDesignData::SpawnProbability> entries;
};

// The cell and all of its colour that hang on to it by their sides, in the order in which they are shot.
std::vector<Cell> GetNeighborList(const CellBoard<int>& colors, Cell tapped);

}  // namespace sorting::arrow_rush
