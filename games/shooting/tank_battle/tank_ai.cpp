/*
 * Steers a rival tank and fires its volleys by timers and chance. Each frame it first shoots if
 * its wait is over, then may choose a new direction, and then passes the current one to the
 * controller. A choice needs the list of free sides, which is filled just before it and emptied
 * after. While the tank is stopped nothing of this runs, so whoever stops it has to let it go on.
 */
#include "games/shooting/tank_battle/tank_ai.h"

#include "engine/base/random.h"
#include "engine/physics/search.h"
#include "engine/world/time.h"

namespace shooting::tank_battle {

namespace {
constexpr float fireRateSpread = 1.5f;  // seconds
constexpr float restBetweenDecisions = 0.2f;
constexpr float probe = 0.02f;  // how far its feelers reach, and start from its edge and corners
constexpr float betweenShots = 0.001f;

using Move = BTB_TankAIController::TypeMove;
// The table is indexed by the enum's value, so it has to follow the order of TypeMove.
Move opposite(Move move) {
    constexpr Move all[] = {Move::Backward, Move::Forward, Move::Right, Move::Left, Move::None};
    return all[size_t(move)];
}
}  // namespace

void BTB_TankAIController::created() {
    aiController = get<BTB_ControllerInput>();
    tankController = get<BTB_TankController>();
    boxCollider = get<BoxCollider>();
    cannon = get<BTB_TankCannonController>();
    middleRate = fireRate;
    // A fireRate of 5 gives a first wait between 3.5 and 6.5 seconds, so tanks made together don't
    // fire together.
    currentFireRate = randomFloat(middleRate - fireRateSpread, middleRate + fireRateSpread);
}

void BTB_TankAIController::enabled() { FX_Freezing->setOn(false); }

// The stop is lifted here and the ice is hidden in enabled, so a tank that is switched off while
// frozen doesn't come back frozen.
void BTB_TankAIController::disabled() { isStop = false; }

void BTB_TankAIController::StopMove() {
    isStop = true;
    aiController->Release();
}

void BTB_TankAIController::StopMoveBySkill() {
    StopMove();
    FX_Freezing->setOn(true);
}

// Only the ice goes; isStop stays as it is, and ContinueMove is what sets the tank moving.
void BTB_TankAIController::StopEffectFreezing() { FX_Freezing->setOn(false); }

void BTB_TankAIController::ContinueMove() {
    isStop = false;
    // Game time may have run on during the stop. With the old times the tank could fire and turn
    // at once.
    lastTimeMakeDecision = lastTimeShot = gameTime();
    FX_Freezing->setOn(false);
}

void BTB_TankAIController::frame() {
    if (isStop) return;
    if (gameTime() - lastTimeShot > currentFireRate) shoot();

    const double driven = gameTime() - lastTimeMakeDecision;
    if (driven > restBetweenDecisions) {
        RaycastSideAITank(currentDirectMove);
        // An opening counts only after timeDecisison, a wall as soon as the short rest is over.
        // The rest gives a new direction time to lead away from the wall.
        if (!listDirectCanMove.empty() && driven > timeDecisison) MakeDecision(false);
        else if (tankController->HitWall) MakeDecision(true);
        listDirectCanMove.clear();
    }
    AIMove(currentDirectMove);
}

void BTB_TankAIController::shoot() {
    if (typeFireRate == TypeAIFireRate::Random) {
        const int shots = randomInt(1, maxNumberShot + 1);
        // A middle of 2 seconds still leaves a wait of at least half a second once the spread is
        // taken off.
        middleRate = float(randomInt(2, 5));
        volley(shots);
    } else if (typeFireRate == TypeAIFireRate::Constaint) volley(maxNumberShot);
    currentFireRate = randomFloat(middleRate - fireRateSpread, middleRate + fireRateSpread);
    // The wait runs from the start of the volley, since shoot doesn't wait for the routine to end.
    lastTimeShot = gameTime();
}

Routine BTB_TankAIController::volley(int shots) {
    for (int i = 0; i < shots; i++) {
        cannon->Shot();
        co_await seconds(cannon->fireRate + betweenShots);
    }
}

// A side is free when nothing stands just beyond either of its corners: the tank is in line with an opening.
bool BTB_TankAIController::isFree(Vec2 side) const {
    const Vec2 place = flat(object().position()), across{side.y, side.x};
    const float half = flat(boxCollider->bounds().size()).x / 2;
    // The rays start just outside the tank's edge and a little inside its corners, so a wall that
    // it merely slides along doesn't block the side.
    for (float corner : {-1.0f, 1.0f})
        if (castRay(place + side * (half + probe) + across * corner * (half - probe), side, probe,
                    {.layers = tankController->obstacles(), .triggers = false, .skip = object()}))
            return false;
    return true;
}

void BTB_TankAIController::RaycastSideAITank(TypeMove move) {
    listDirectCanMove.clear();
    auto ask = [&](Vec2 side, TypeMove free) {
        if (isFree(side)) listDirectCanMove.push_back(free);
    };
    // Only the sides across the way are asked about. MakeDecision itself adds going on or turning
    // back.
    if (move == TypeMove::Forward || move == TypeMove::Backward) {
        ask({-1, 0}, TypeMove::Left);
        ask({1, 0}, TypeMove::Right);
    } else {
        ask({0, 1}, TypeMove::Forward);
        ask({0, -1}, TypeMove::Backward);
    }
}

void BTB_TankAIController::MakeDecision(bool hitWall) {
    lastTimeMakeDecision = gameTime();
    if (!hitWall) listDirectCanMove.push_back(currentDirectMove);
    const bool mayTurnBack = randomInt(0, 2) == 1;
    // At a wall the way back is added in any case, so pick never gets an empty list. A tank going
    // Forward with only its left side free chooses between Left and Backward.
    if (hitWall || mayTurnBack) listDirectCanMove.push_back(opposite(currentDirectMove));
    currentDirectMove = pick(listDirectCanMove);
}

void BTB_TankAIController::AIMove(TypeMove move) {
    switch (move) {
        case TypeMove::Forward:
            return aiController->MoveUp();
        case TypeMove::Backward:
            return aiController->MoveDown();
        case TypeMove::Left:
            return aiController->MoveLeft();
        case TypeMove::Right:
            return aiController->MoveRight();
        case TypeMove::None:
            return aiController->Release();
    }
}

}  // namespace shooting::tank_battle
