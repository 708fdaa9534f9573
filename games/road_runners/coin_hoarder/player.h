#pragma once
#include "games/kit/tapped_solid.h"
#include "games/road_runners/coin_hoarder/pieces.h"

namespace road_runners::coin_hoarder {

class CH_CornerPlatformController;
class CH_TankController;

// Turns the wheels of a cart. On show they turn slowly.
class CartWheels : public Component {
public:
    Ref<Object> left, right;
    float speed = 100;  // degrees a second

    void frame() override {
        for (auto& wheel : {left, right}) wheel->rotate({speed * frameTime(), 0, 0});
    }
    FIELDS(left, right)
};

enum class CH_PlayerState : unsigned char { Prepare, Living, Died, CompletedLevel };

// The cart. It drives by itself, carries a stack of coins and is steered by the finger.
class CH_PlayerController : public Component {
public:
    Ref<Object> look;         // holds the chosen cart
    Ref<Object> coinsParent;  // the foot of the stack
    Ref<Object> shield;       // its collider's name holds "Shield"
    Vec3 bodySize{1, 1, 1};   // that is harmed
    float halfWidth = 0.6f;

    Vec3 CurrentForwardDir{0, 0, 1};                     // of the road here
    std::vector<Ref<CH_CoinController>> listActiveCoin;  // the stack, bottom first
    CH_PlayerParams playerParams;

    CH_PlayerState state() const { return playerState; }
    bool lives() const { return playerState == CH_PlayerState::Living; }
    bool drives() const { return lives() && !isStopControl; }
    bool choosesTank() const { return isChoosing; }
    float offMiddle(Vec3 place) const { return across(place, CurrentForwardDir) - currentOffset; }
    std::vector<int> stackAmounts() const;

    // Dozens of pieces ask in each frame.
    bool touches(Vec3 center, float radius) const;
    bool shieldTouches(Vec3 center, Vec3 size) const;

    void PlayerLiving();
    void PlayerCompletedLevel();
    void OnCoinJoined(CH_CoinController& coin);
    void OnCollideCornerPlatform(const CH_CornerPlatformController& corner);
    void OnTankExplode();
    void ActiveShieldMode(bool active);

    void frame() override;
    void lateFrame() override;
    FIELDS(look, coinsParent, shield, bodySize, halfWidth)

private:
    void drive();
    void testContacts();
    void PlayerDied();
    void stackFirstCoins();
    Ref<CH_TankController> chosenTank();
    void moveStack();
    void knockOffCoins();
    std::vector<Ref<LoosePiece>> parts() const { return look->getAllBelow<LoosePiece>(); }

    Routine CRSpeedUp();
    Routine CRTurnDirection(Vec3 to, float newOffset);
    Routine CRFixDirection();
    Routine CRPay(int price, Vec3 to, std::function<void(int)> arrived);
    Routine CRHandlePiggyBank(Ref<CH_PiggyBankController> piggyBank);
    Routine CRPlayerExplode();
    Routine CRHandleReachedEndPath();
    Routine CRJumpPos(Ref<CH_TankController> tank);
    Routine CRHandleActionsAfterRevived();

    CH_PlayerState playerState = CH_PlayerState::Prepare;
    Steering steering;
    float TValue = 1;  // how closely each coin of the stack follows the one below it
    float movementSpeed = 0;
    float currentOffset = 0;  // where the middle of the road is, across it
    bool isStopControl = true, isDisableTouch = false, isTurning = false;
    bool isPaying = false, paid = false, isChoosing = false;
    float sideways = 0;  // of keys or stick, while it chooses
    Ref<Object> driver;  // once it sits in a tank
    Vec3 driverPlace{0};
};

}  // namespace road_runners::coin_hoarder
