#pragma once
// What slides and blinks in the corridor. Behind glasses doors come from further out than without them.
#include "engine/media/sound.h"
#include "engine/world/component.h"

namespace jump::corridor_pilot {

class ESPGameController;

// On the door itself, which stands at its middle, or without glasses at the edge that leads.
class ESPDoorManager : public Component {
public:
    int doorDir = 1;    // 1: it slides to the left, else to the right
    Ref<Object> stand;  // where it comes from
    Sound doorAlarm, doorClose;

    float doorOpenDelay = 0, closingSpeed = 0, closingPosition = 0;

    void started() override;
    void frame() override;
    FIELDS(doorDir, stand, doorAlarm, doorClose)

private:
    Routine doorSetup();
    Ref<ESPGameController> game;
    bool doorCanOpen = false;
};

// Two doors that leave a gap in the middle.
class ESPTwinDoorManager : public Component {
public:
    Ref<Object> rightDoorObject, leftDoorObject;
    Sound doorAlarm, doorClose;

    float doorOpenDelay = 0, closingSpeed = 0;

    void started() override;
    void frame() override;
    FIELDS(rightDoorObject, leftDoorObject, doorAlarm, doorClose)

private:
    Routine doorSetup();
    Ref<ESPGameController> game;
    bool doorCanOpen = false;
};

// Burns and rests in turn.
class ESPLaserManagar : public Component {
public:
    Ref<Object> beam;
    Sound laserActive;

    void started() override { laserManager(); }
    FIELDS(beam, laserActive)

private:
    Routine laserManager();
};

// Beside a life-up: one that would lie inside a door goes.
class ESPColliderManager : public Component {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

}  // namespace jump::corridor_pilot
