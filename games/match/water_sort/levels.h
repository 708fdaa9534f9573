#pragma once
// The levels of the three modes, which of them are solved, and where their holders stand.
#include "engine/base/json.h"
#include "engine/base/math.h"
#include "games/match/pouring/tubes.h"

namespace match::water_sort {

enum class WSPGameMode { Easy, Normal, Hard };

struct LevelColumn {
    pouring::Tube values;
    RECORD(values)
};

struct WSPLevel {
    int no = 0;  // from 1, without gaps
    std::vector<LevelColumn> map{};

    pouring::Tubes tubes() const;
    RECORD(no, map)
};

struct LevelGroup {
    std::vector<WSPLevel> levels;
    RECORD(levels)
};

struct WSPResourceManager {
    static std::vector<WSPLevel> GetLevels(WSPGameMode mode);
    static bool HasLevel(WSPGameMode mode, int lvl);
    static WSPLevel GetLevel(WSPGameMode mode, int no);  // an empty one where there is none
    static void CompleteLevel(WSPGameMode mode, int lvl);
    static int GetCompletedLevel(WSPGameMode mode, int position);  // from 0
};

struct WSPLoadGameData {
    WSPGameMode GameMode = WSPGameMode::Easy;
    WSPLevel Level;
};

struct WSPGameManager {
    static inline WSPLoadGameData LoadGameData;  // from the menu to the board
    static void LoadGame(WSPLoadGameData data);
    static void LoadMenu();
};

struct HolderPlaces {
    std::vector<Vec2> positions;  // of their feet: the upper row first, each from the left
    float expectWidth = 0;        // what the camera shows
    int rows = 1;
};
HolderPlaces PositionsForHolders(int count, float spacing, float aspect);

}  // namespace match::water_sort
