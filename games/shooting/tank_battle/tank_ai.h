#pragma once
#include "games/shooting/tank_battle/cannon.h"

namespace shooting::tank_battle {

// Drives on until a wall or an opening gives it a choice, and shoots wherever it looks. It never aims.
class BTB_TankAIController : public Component {
public:
    enum class TypeAIFireRate { Constaint, Random, None };
    enum class TypeMove { Forward, Backward, Left, Right, None };
    TypeAIFireRate typeFireRate = TypeAIFireRate::Constaint;
    float fireRate = 5;  // seconds between volleys, more or less
    int maxNumberShot = 2;
    float timeDecisison = 5;  // seconds that it drives past openings
    Ref<Object> FX_Freezing;

    TypeMove currentDirectMove = TypeMove::Right;

    void StopMove();
    void StopMoveBySkill();  // with ice around it
    void StopEffectFreezing();
    void ContinueMove();
    bool stopped() const { return isStop; }

    void created() override;
    void enabled() override;
    void disabled() override;
    void frame() override;
    FIELDS(typeFireRate, fireRate, maxNumberShot, timeDecisison, FX_Freezing)

private:
    void shoot();
    Routine volley(int shots);
    void RaycastSideAITank(TypeMove move);
    void MakeDecision(bool hitWall);
    void AIMove(TypeMove move);
    bool isFree(Vec2 side) const;

    Ref<BTB_ControllerInput> aiController;
    Ref<BTB_TankController> tankController;
    Ref<BoxCollider> boxCollider;
    Ref<BTB_TankCannonController> cannon;
    float middleRate = 0;       // its own fireRate, which may change
    float currentFireRate = 0;  // of this volley
    double lastTimeShot = 0, lastTimeMakeDecision = 0;
    std::vector<TypeMove> listDirectCanMove;
    bool isStop = false;
};

}  // namespace shooting::tank_battle
