#include "games/puzzle/pipe_repair/missions.h"

#include "core/state/local_prefs.h"

namespace puzzle::pipe_repair::RepairExpertDataManager {
namespace {
std::string missionKey(const RepairExpertMission& mission, const char* what) {
    return formatText("RepairExpert_Mission{}_{}", mission.ID, what);
}
std::string levelKey(const RepairExpertMission& mission, int level, const char* what) {
    return formatText("RepairExpert_Mission{}_Level{}_{}", mission.ID, level, what);
}
bool isLocked(const std::string& key, bool atFirst) { return LocalPrefs::GetInt(key, atFirst) == 1; }
}  // namespace

LevelData FindLevelDataById(const RepairExpertMission& mission, int level) {
    const int stars = LocalPrefs::GetInt(levelKey(mission, level, "starsNumber"));
    return {isLocked(levelKey(mission, level, "isLocked"), level > 1), stars >= 1 && stars <= 3 ? stars : 0};
}

void SaveDataOnLevelComplete(const std::vector<Ref<RepairExpertMission>>& missions,
                             const RepairExpertMission& played, int level, int stars) {
    // A mission's lock is only kept: the course decides which one is played.
    for (auto& mission : missions) {
        if (mission->ID != played.ID && mission->ID != played.ID + 1) continue;
        const std::string key = missionKey(*mission, "isLocked");
        LocalPrefs::SetInt(key, isLocked(key, mission != missions.front()));
    }
    LocalPrefs::SetInt(levelKey(played, level, "isLocked"), 0);
    LocalPrefs::SetInt(levelKey(played, level, "starsNumber"), stars);
    if (level < played.levelCount()) LocalPrefs::SetInt(levelKey(played, level + 1, "isLocked"), 0);
    settings().saveNow();
}

}  // namespace puzzle::pipe_repair::RepairExpertDataManager
