#pragma once
// The road: a few floors laid end to end. Each one that lies behind the runner is laid again ahead, with
// another pattern on it.
#include "engine/physics/collider3d.h"
#include "engine/world/pool.h"
#include "games/runners/lane_runner/items.h"
#include "games/runners/lane_runner/patterns.h"

namespace runners::lane_runner {

class ER_Controller;

class ER_PatternSystem : public Component {
public:
    std::vector<Ref<Object>> item_Pref;  // in the order of Thing
    Ref<Object> floor_Pref;              // its children are places that it can show
    int floorsOfPlace = 3;               // before the next one begins
    Ref<Object> ground;                  // under everything, comes along
    int amountFloorSpawn = 4;
    float nextPosFloor = 32;  // their length
    Ref<ER_Controller> player;

    std::vector<SetItem> patternItem;

    bool loadingComplete = false;
    float loadingPercent = 0;

    void Reseted();  // back to the start, with new patterns

    void started() override;
    void frame() override;
    FIELDS(item_Pref, floor_Pref, floorsOfPlace, ground, amountFloorSpawn, nextPosFloor, player, Reseted)

private:
    struct QueueFloor {
        Ref<Object> floorObj;
        std::vector<Ref<ER_Item>> getItem;
    };
    void lay(QueueFloor& floor);
    void empty(QueueFloor& floor);
    SetItem drawPattern() const;

    std::vector<Pool> pools;
    std::vector<QueueFloor> queneFloor;  // the first one is laid again next
    float posFloorLast = 0;              // where
    float marker = 0;                    // once the runner is there
    int laid = 0;                        // floors in this run
};

// Umbrellas over the lane. They close while the view is among them, or they would hide the runner.
class Umbrellas : public Component {
public:
    float closeFrom = 5.3f;  // height of the view

    void frame() override;
    FIELDS(closeFrom)

private:
    float open = 1;
};

}  // namespace runners::lane_runner
