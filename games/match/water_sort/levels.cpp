/*
 * Loads the levels of a mode, remembers which are completed, opens the scenes and works out where
 * the jars stand. Level numbers count from 1, while the stored marks count positions from 0, so
 * CompleteLevel() takes one off and GetCompletedLevel() expects a position.
 */
#include "games/match/water_sort/levels.h"

#include "core/state/local_prefs.h"
#include "engine/base/log.h"
#include "engine/world/content.h"

namespace match::water_sort {

namespace {
// Both lists are indexed by the mode and must keep its order. The names are also part of the
// stored keys, so a changed name loses the marks.
constexpr const char* modeNames[] = {"Easy", "Normal", "Hard"};
constexpr const char* modeFiles[] = {"water_sort/levels/easy.data", "water_sort/levels/normal.data",
                                     "water_sort/levels/hard.data"};
constexpr int mostInOneRow = 6, leastColumnsShown = 4;
constexpr float rowsBelowMiddle = 1;

Data<LevelGroup> groupOf(WSPGameMode mode) { return loadData<LevelGroup>(modeFiles[int(mode)]); }

std::string completeKey(WSPGameMode mode, int position) {
    return formatText("{0}_Level_Complete{1}", modeNames[int(mode)], position);
}
}  // namespace

pouring::Tubes WSPLevel::tubes() const {
    pouring::Tubes all;
    for (const LevelColumn& column : map) all.push_back(column.values);
    return all;
}

std::vector<WSPLevel> WSPResourceManager::GetLevels(WSPGameMode mode) { return groupOf(mode)->levels; }

bool WSPResourceManager::HasLevel(WSPGameMode mode, int lvl) {
    return lvl <= int(groupOf(mode)->levels.size());
}

WSPLevel WSPResourceManager::GetLevel(WSPGameMode mode, int no) {
    // A number outside 1 to the count gives an empty level.
    return no >= 1 && HasLevel(mode, no) ? groupOf(mode)->levels[no - 1] : WSPLevel{};
}

void WSPResourceManager::CompleteLevel(WSPGameMode mode, int lvl) {
    logWarning("水分类:{0}_Level_Complete{1}", modeNames[int(mode)], lvl - 1);
    LocalPrefs::SetInt(completeKey(mode, lvl - 1), 1);
}

int WSPResourceManager::GetCompletedLevel(WSPGameMode mode, int position) {
    return LocalPrefs::GetInt(completeKey(mode, position));
}

void WSPGameManager::LoadGame(WSPLoadGameData data) {
    LoadGameData = std::move(data);
    loadScene("WaterSortPuzzleGame");
}

void WSPGameManager::LoadMenu() { loadScene("WaterSortPuzzle"); }

HolderPlaces PositionsForHolders(int count, float spacing, float aspect) {
    HolderPlaces places;
    // Centres the row on x = 0: three jars stand at -1, 0 and 1 times the spacing.
    auto addRow = [&](int holders, float y) {
        for (int i = 0; i < holders; i++)
            places.positions.push_back({(i - (holders - 1) / 2.0f) * spacing, y - rowsBelowMiddle});
    };
    if (count <= mostInOneRow) {
        // One to three jars still ask for the width of four.
        places.expectWidth = std::max(count, leastColumnsShown) * spacing;
        addRow(count, 0);
        return places;
    }
    // The upper row takes the odd jar: 7 become 4 and 3, and the width is 5 spacings.
    const int upper = (count + 1) / 2;
    places.rows = 2;
    places.expectWidth = (upper + 1) * spacing;
    const float height = places.expectWidth / aspect;
    addRow(upper, height / 6);
    addRow(count - upper, -height / 6);
    return places;
}

}  // namespace match::water_sort
