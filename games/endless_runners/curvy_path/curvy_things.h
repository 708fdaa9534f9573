#pragma once
#include "games/endless_runners/curvy_path/curvy_parts.h"

namespace endless_runners::curvy_path {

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

}  // namespace endless_runners::curvy_path
