#pragma once
// Three missions at a time, in the order of the list. What was done stays done.
#include "engine/base/json.h"
#include "engine/draw/picture.h"
#include "engine/world/component.h"
#include "engine/world/signal.h"

namespace runners::submarine {

enum class MissionKind {
    coins,            // in several runs
    coinsInOneRun,    //
    distance,         // in one run
    distanceInRuns,   // in several
    withoutCoins,     // a distance, and no coin until then
    withoutPowerups,  // the same without using one
    crashBefore,      // a crash at a distance below `goal`
    crashBetween,     // from `from` to `goal`
    crashAfter,       // above `goal`
    collision,        // with a thing of this name: hit or picked up
    purchase,         // of a power-up
};

struct Mission {
    Picture picture;
    std::string description;
    MissionKind kind = MissionKind::coins;
    int goal = 0;  // must be exceeded
    int from = 0;
    std::vector<std::string> things;
    RECORD(picture, description, kind, goal, from, things)
};

class IRT_MissionManager : public Component {
public:
    std::vector<Mission> missions;

    // At the start of the scene, and of each run, and after it: what was reached is kept, and what is done
    // makes room for the next.
    void LoadData();

    void DistanceEvent(int distance, int coins, bool powerupUsed);
    void CoinEvent(int coins);  // of this run
    void CrashEvent(int distance);
    void CollisionEvent(const std::string& name);
    void ShopEvent(const std::string& name);
    Signal<const Mission&> onCompleted;

    struct Slot {
        int mission = -1;              // its place in the list; -1: none is left
        int stored = 0, received = 0;  // in earlier runs, and in this one
    };
    static constexpr int slotCount = 3;
    const Slot& slot(int number) const { return slots[number]; }
    bool done(int mission) const { return data.at(size_t(mission)) == '1'; }
    std::string status(int number) const;  // "12/50"; empty where there is nothing to count

    void destroyed() override { SaveData(); }
    FIELDS(missions)

private:
    void SaveData() const;
    bool inSlot(int mission) const;
    void GetNewMission(Slot& slot);
    template <class Reached>
    void event(Reached reached);

    Slot slots[slotCount];
    std::string data;  // a sign for each mission, 1 once it is done
};

}  // namespace runners::submarine
