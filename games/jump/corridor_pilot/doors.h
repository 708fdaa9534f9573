#pragma once
// What slides and blinks in the corridor. Behind glasses doors come from further out than without them.
#include "engine/media/sound.h"
#include "engine/world/component.h"

namespace jump::corridor_pilot {

class ESPGameController;

// Waits for a moment, sounds and slides.
class SlidingDoors : public Component {
public:
    Sound doorAlarm, doorClose;

    float doorOpenDelay = 0, closingSpeed = 0;

    void started() override;
    void frame() override;
    FIELDS(doorAlarm, doorClose)

protected:
    virtual void prepare(int level) = 0;
    virtual void slide(float step) = 0;

private:
    Routine doorSetup();
    Ref<ESPGameController> game;
    bool doorCanOpen = false;
};

// On the door itself, which stands at its middle, or without glasses at the edge that leads.
class ESPDoorManager : public SlidingDoors {
public:
    int doorDir = 1;    // 1: it slides to the left, else to the right
    Ref<Object> stand;  // where it comes from

    float closingPosition = 0;
    FIELDS_OF(SlidingDoors, doorDir, stand)

protected:
    void prepare(int level) override;
    void slide(float step) override;
};

// Two doors that leave a gap in the middle.
class ESPTwinDoorManager : public SlidingDoors {
public:
    Ref<Object> rightDoorObject, leftDoorObject;
    FIELDS_OF(SlidingDoors, rightDoorObject, leftDoorObject)

protected:
    void prepare(int level) override;
    void slide(float step) override;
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
