#include "games/math/brain_trainer/player_data.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/score.h"
#include "games/math/brain_trainer/task_types.h"

namespace math::brain_trainer {
namespace {
constexpr const char* initializedKey = "PrimaryInitializationCompleted";

std::string openKey(const TaskType& type, int level) {
    return formatText("Key_{0}.Level_{1}_Availability", type.word, level);
}
std::string pointsKey(const TaskType& type, int level) {
    return formatText("Key_{0}.Level_{1}_TotalPoints", type.word, level);
}

const TaskType* typeThatKeeps(std::string_view gameName, int level) {
    const TaskType* type = findTaskType(gameName);
    return type && level >= 1 && level <= type->levelsKept ? type : nullptr;
}
}  // namespace

bool MAPlayerDataManager::initialized() { return LocalPrefs::GetString(initializedKey, "no") != "no"; }

void MAPlayerDataManager::InitPlayerData() {
    LocalPrefs::SetInt(fxKey, 1);
    LocalPrefs::SetInt(musicKey, 1);
    for (const TaskType& type : taskTypes())
        for (int level = 1; level <= type.levelsKept; level++) {
            LocalPrefs::SetInt(pointsKey(type, level), 0);
            LocalPrefs::SetString(openKey(type, level), level == 1 ? "yes" : "no");
        }
    LocalPrefs::SetString(initializedKey, "yes");  // last, so that half of it never counts
}

void MAPlayerDataManager::SetLevelOpening(std::string_view gameName, int levelNumber) {
    if (const TaskType* type = typeThatKeeps(gameName, levelNumber))
        LocalPrefs::SetString(openKey(*type, levelNumber), "yes");
}

void MAPlayerDataManager::SetPointsPerLevel(std::string_view gameName, int levelNumber, int points) {
    if (const TaskType* type = typeThatKeeps(gameName, levelNumber))
        keepBest(pointsKey(*type, levelNumber), points);
}

LevelData MAPlayerDataManager::GetGamesData(std::string_view gameName, int levelNumber) {
    const TaskType* type = typeThatKeeps(gameName, levelNumber);
    if (!type) return {};
    return {LocalPrefs::GetString(openKey(*type, levelNumber), "no") == "yes",
            LocalPrefs::GetInt(pointsKey(*type, levelNumber))};
}

void MAPlayerDataManager::DeleteAllPlayerData() {
    for (const TaskType& type : taskTypes())
        for (int level = 1; level <= type.levelsKept; level++) {
            LocalPrefs::DeleteKey(pointsKey(type, level));
            LocalPrefs::DeleteKey(openKey(type, level));
        }
    for (const char* key : {initializedKey, fxKey, musicKey}) LocalPrefs::DeleteKey(key);
}

}  // namespace math::brain_trainer
