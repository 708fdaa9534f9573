#pragma once
// Traps, coins and what else lies on the ground.
#include "games/runners/ground_pack/parts.h"

namespace runners::ground_pack {

enum class ER_TrapType { MOVING_TRAP, THORNS_TRAP, ICE_TRAP, FIRE_TRAP };

// In the place of a tile.
class ER_TrapController : public Component {
public:
    ER_TrapType trapType = ER_TrapType::FIRE_TRAP;
    float thornMovingSpeed = 0.5f, movingTrapSpeed = 0.2f;  // seconds up or down
    float originalPosY = 0;                                 // how far below the ground it was laid

    void StartActivity();
    FIELDS(trapType)

private:
    Routine prick(Ref<Object> thorn);
    Routine riseAndSink();
};

class ER_GoldController : public RunnerCoin {
public:
    void overlapEnter(const Overlap& hit) override;
    FIELDS_OF(RunnerCoin)
};

// The player tells what it does.
class ER_ItemController : public Component {
public:
    void overlapEnter(const Overlap& hit) override;
    FIELDS()
};

class ER_ObjectReseter : public Component {
public:
    void frame() override;
    FIELDS()
};

}  // namespace runners::ground_pack
