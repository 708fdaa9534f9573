#pragma once
#include "engine/world/component.h"

// A coin on the way: it turns and hops up and down.
class RunnerCoin : public Component {
public:
    float turnSpeed = 120;  // degrees a second
    float hop = 0.5f, hopTime = 0.5f;
    float flight = 10, flightTime = 0.5f;  // how far up it flies when it is taken
    bool stop = false;

    Routine GoUp(Ref<Object> home);  // flies away and ends as a hidden child of `home`

    void enabled() override;
    void frame() override;
    FIELDS(turnSpeed, hop, hopTime, flight, flightTime, stop)

private:
    float ground = 0, time = 0;
};

FIELDS_IN_SOURCE(RunnerCoin)
