#pragma once
#include "games/runner_templates_b/curvy_path/curvy_parts.h"

namespace runner_templates_b::curvy_path {

// A ball on the road. Single ones swing from side to side.
class CurvyPath_BallController : public Component {
public:
    bool move = false;
    float velocity = 0;  // half the way that it swings

    void swing(float way);

    void frame() override;
    FIELDS(move, velocity)

private:
    float counter = 0, from = 0;
};

class CurvyPath_CoinController : public RunnerCoin {
public:
    void collect();
    FIELDS_OF(RunnerCoin)
};

}  // namespace runner_templates_b::curvy_path
