#pragma once
#include "engine/world/component.h"

namespace runner_templates_b {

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

}  // namespace runner_templates_b

FIELDS_IN_SOURCE(runner_templates_b::RunnerCoin)
