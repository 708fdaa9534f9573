#pragma once
// What lies on the road: coins for the stack, piggy banks that want some of them, and dangers. All of it
// comes from pools, and is free again once it is off.
#include "engine/draw/world_text.h"
#include "games/road_runners/coin_hoarder/loose.h"
#include "games/road_runners/coin_hoarder/rules.h"

namespace road_runners::coin_hoarder {

// Whether the player has left it so far behind. A piece looks along its road.
bool isPassed(const Object& piece, float by);
void goWhenPassed(Object& piece, float by);  // while the player lives

// A place on the way from here over a high bow to there, which takes so many seconds.
constexpr float flightTime = 41 / 60.0f;
Vec3 onBow(Vec3 start, Vec3 end, float height, float part);

class CH_CoinController : public Component {
public:
    CH_CoinType coinType = CH_CoinType::COIN_1;
    Ref<Object> meshesTrans;  // turns and grows apart from the coin
    float width = 1, YSize = 0.2f;

    int Amount() const { return int(coinType) + 1; }
    bool liesOnRoad() const { return onRoad; }
    void OnInitOnPlatform();
    void OnFollowTarget();  // it is on the stack now
    void pay(Vec3 to, std::function<void(int)> arrived);
    void ForceFalldown();

    void frame() override;
    void disabled() override;
    FIELDS(coinType, meshesTrans, width, YSize)

private:
    Routine CRMoveToPoint(Vec3 to, std::function<void(int)> arrived);
    Routine CRForceFalldown();

    bool onRoad = false;
};

// Bars the road until it is full of coins. Then it bursts.
class CH_PiggyBankController : public Component {
public:
    CH_PiggyBankType piggyBankType = CH_PiggyBankType::BLUE_PIGGY_BANK;
    Ref<WorldText> priceText;
    Ref<Object> whole, shards;
    int TotalPrice = 1;
    bool IsExploded = false;

    Vec3 CoinPosition() const { return object().position() + Vec3(0, 1, 0); }
    void OnSetup(int price);
    void OnUpdateCoin(int amount);
    void OnExplode();

    void frame() override;
    FIELDS(piggyBankType, priceText, whole, shards)

private:
    Routine CRExplode();
    void showPrice();

    int currentPrice = 0;
};

// ---- Dangers. Their colliders' names hold "Obstacle" or "Blocker".

// Stands still. The others move.
class CH_ObstacleController : public Component {
public:
    CH_ObstacleType obstacleType = CH_ObstacleType::SPIKE_OBSTACLE;
    Vec3 obstacleSize{1};
    Ref<Object> moving;

    virtual void OnSetup();  // goes anywhere across the road
    void frame() override;
    FIELDS(obstacleType, obstacleSize, moving)
};

// Runs to and fro across its rail.
class CH_SawObstacleController : public CH_ObstacleController {
public:
    float minSawMovementSpeed = 3, maxSawMovementSpeed = 15;  // eighths of its way from side to side a second
    float sawObjectLeftLimit = -0.5f, sawObjectRightLimit = 0.5f;
    float sawRotatingSpeed = 200;  // degrees a second

    void OnSetup() override;
    void frame() override;
    FIELDS_OF(CH_ObstacleController, minSawMovementSpeed, maxSawMovementSpeed, sawObjectLeftLimit,
              sawObjectRightLimit, sawRotatingSpeed)

private:
    float speed = 0, part = 0.5f, direction = 1;  // of the way from left to right
};

// Turns about its upright axis.
class CH_SpinnerObstacleController : public CH_ObstacleController {
public:
    float minRotatingSpeed = 20, maxRotatingSpeed = 150;  // degrees a second

    void OnSetup() override;
    void frame() override;
    FIELDS_OF(CH_ObstacleController, minRotatingSpeed, maxRotatingSpeed)

private:
    float speed = 0;
};

class CH_SwingerObstacleController : public CH_ObstacleController {
public:
    float minSwingingSpeed = 1, maxSwingingSpeed = 3;

    void OnSetup() override;
    void frame() override;
    FIELDS_OF(CH_ObstacleController, minSwingingSpeed, maxSwingingSpeed)

private:
    float speed = 0;
};

// The shield of the player knocks these two off the road.
class Knockable : public Component {
public:
    Ref<LoosePiece> base, moving;
    float gone = 20;  // behind the player

    void knockOff();
    bool isKnockedOff() const { return flies; }  // it harms nobody any more

    void frame() override;
    void disabled() override;
    FIELDS(base, moving, gone)

protected:
    virtual void move() = 0;

private:
    Routine fly();

    bool flies = false;
};

// A bar that turns on its base.
class CH_BlockerController : public Knockable {
public:
    int minRotateSpeed = 100, maxRotateSpeed = 200;  // degrees a second

    void OnSetup();
    void move() override;
    FIELDS_OF(Knockable, minRotateSpeed, maxRotateSpeed)

private:
    float speed = 0;
};

// Swings beside piggy banks.
class CH_HammerController : public Knockable {
public:
    CH_HammerController() { gone = 15; }
    void OnSetup();
    void move() override;
    FIELDS_OF(Knockable)

private:
    float swingingSpeed = 0;
};

}  // namespace road_runners::coin_hoarder
