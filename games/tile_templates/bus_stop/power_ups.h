#pragma once
#include "games/tile_templates/bus_stop/passenger.h"
#include "games/tile_templates/tile_kit/power_ups.h"

namespace tile_templates::bus_stop {

// Sends the passenger who came to the dock last back to its cell.
class BusStopPuUndoBehavior : public PUBehavior {
public:
    bool Activate() override;
    void ResetBehavior() override { IsBusy = false; }
    FIELDS_OF(PUBehavior)
};

// Fetches those who are missing to make three, wherever they stand.
class BusStopPuHintBehavior : public PUBehavior {
public:
    bool Activate() override;
    void ResetBehavior() override;
    FIELDS_OF(PUBehavior)

private:
    void fetch(Passenger& passenger);

    Round running;
};

// The passengers who can be seen change places.
class BusStopPuShuffleBehavior : public PUBehavior {
public:
    bool Activate() override;
    void ResetBehavior() override;
    FIELDS_OF(PUBehavior)

private:
    Timer busyTime;
};

}  // namespace tile_templates::bus_stop
