#pragma once
#include "engine/world/component.h"

// A coin on the way: it turns and hops up and down.
class RunnerCoin : public Component {
public:
    bool stop = false;

    Routine GoUp(Ref<Object> home);  // flies away and ends as a hidden child of `home`

    void enabled() override;
    void frame() override;
    FIELDS(stop)

private:
    float ground = 0, time = 0;
};

FIELDS_IN_SOURCE(RunnerCoin)
