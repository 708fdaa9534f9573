#include "games/runners/submarine/missions.h"

#include "core/state/local_prefs.h"
#include "engine/base/text.h"
#include "games/kit/holds.h"

namespace runners::submarine {

using Kind = MissionKind;

namespace {
const std::string doneKey = "IRT_Missions";
std::string slotKey(int number) { return "IRT_Mission" + toText(number + 1); }

bool overSeveralRuns(Kind kind) { return kind == Kind::coins || kind == Kind::distanceInRuns; }
bool counts(Kind kind) { return kind <= Kind::withoutPowerups; }
}  // namespace

// ---- Which ones

void IRT_MissionManager::LoadData() {
    SaveData();
    const int count = int(missions.size());
    data = LocalPrefs::GetString(doneKey);
    const bool whole = data.size() <= missions.size();  // else the list was another one
    if (!whole) data.clear();
    data.resize(missions.size(), '0');

    for (Slot& slot : slots) slot = {};
    for (int i = 0; i < slotCount && whole; i++) {
        const int stored = LocalPrefs::GetInt(slotKey(i), -1);
        if (stored >= 0 && stored < count && !inSlot(stored))
            slots[i] = {stored, std::max(LocalPrefs::GetInt(slotKey(i) + "Data"), 0)};
    }
    for (Slot& slot : slots)
        if (slot.mission < 0 || done(slot.mission)) GetNewMission(slot);
    SaveData();
}

bool IRT_MissionManager::inSlot(int mission) const {
    return std::ranges::any_of(slots, [&](const Slot& slot) { return slot.mission == mission; });
}

void IRT_MissionManager::GetNewMission(Slot& slot) {
    int next = 0;
    while (next < int(missions.size()) && (done(next) || inSlot(next))) next++;
    slot = {next < int(missions.size()) ? next : -1};
}

void IRT_MissionManager::SaveData() const {
    if (data.empty()) return;  // nothing was loaded yet
    for (int i = 0; i < slotCount; i++) {
        const Slot& slot = slots[i];
        const bool adds = slot.mission >= 0 && overSeveralRuns(missions[size_t(slot.mission)].kind);
        LocalPrefs::SetInt(slotKey(i), slot.mission);
        LocalPrefs::SetInt(slotKey(i) + "Data", adds ? slot.stored + slot.received : 0);
    }
    LocalPrefs::SetString(doneKey, data);
}

// ---- What happens

// `reached` notes what the slot's mission has received, and tells whether that is enough.
template <class Reached>
void IRT_MissionManager::event(Reached reached) {
    for (Slot& slot : slots) {
        if (slot.mission < 0 || done(slot.mission)) continue;
        const Mission& mission = missions[size_t(slot.mission)];
        if (!reached(mission, slot)) continue;
        data[size_t(slot.mission)] = '1';
        SaveData();
        onCompleted(mission);
    }
}

void IRT_MissionManager::DistanceEvent(int distance, int coins, bool powerupUsed) {
    event([&](const Mission& mission, Slot& slot) {
        if (mission.kind < Kind::distance || mission.kind > Kind::withoutPowerups) return false;
        slot.received = distance;
        if (mission.kind == Kind::withoutCoins && coins > 0) return false;
        if (mission.kind == Kind::withoutPowerups && powerupUsed) return false;
        return distance + (mission.kind == Kind::distanceInRuns ? slot.stored : 0) > mission.goal;
    });
}

void IRT_MissionManager::CoinEvent(int coins) {
    event([&](const Mission& mission, Slot& slot) {
        if (mission.kind > Kind::coinsInOneRun) return false;
        slot.received = coins;
        return coins + (mission.kind == Kind::coins ? slot.stored : 0) > mission.goal;
    });
}

void IRT_MissionManager::CrashEvent(int distance) {
    event([&](const Mission& mission, Slot&) {
        if (mission.kind == Kind::crashBefore) return distance < mission.goal;
        if (mission.kind == Kind::crashBetween) return distance >= mission.from && distance <= mission.goal;
        return mission.kind == Kind::crashAfter && distance > mission.goal;
    });
}

void IRT_MissionManager::CollisionEvent(const std::string& name) {
    event([&](const Mission& mission, Slot&) {
        return mission.kind == Kind::collision && holds(mission.things, name);
    });
}

void IRT_MissionManager::ShopEvent(const std::string& name) {
    event([&](const Mission& mission, Slot&) {
        return mission.kind == Kind::purchase && holds(mission.things, name);
    });
}

std::string IRT_MissionManager::status(int number) const {
    const Slot& slot = slots[number];
    if (slot.mission < 0 || !counts(missions[size_t(slot.mission)].kind)) return "";
    const int goal = missions[size_t(slot.mission)].goal;
    return toText(done(slot.mission) ? goal : slot.stored + slot.received) + "/" + toText(goal);
}

}  // namespace runners::submarine
