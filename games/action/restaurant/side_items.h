#pragma once
// Drinks and sweets, the coffee maker, and candy that makes a customer patient again.
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "games/action/restaurant/restaurant.h"

namespace action::restaurant {

class RK_SideRequestMover;

class RK_SideRequestsController : public Touchable {
public:
    int sideReqID = 1;
    bool needsProcess = false;  // it goes into the coffee maker first
    Sound itemPick;

    void touched() override;
    FIELDS_OF(Touchable, sideReqID, needsProcess, itemPick)

private:
    double nextAt = 0;
};

class RK_CoffeeMakerController : public Touchable {
public:
    static inline Ref<RK_CoffeeMakerController> Instance;

    Ref<Object> lightGO;  // a child each for: idle, working
    Ref<Object> pourGO;
    Sound processSfx;

    Ref<RK_SideRequestMover> cup;

    void touched() override;
    void created() override { Instance = *this; }
    void frame() override;
    FIELDS_OF(Touchable, lightGO, pourGO, processSfx)
};

// One on its way, and the cup in the coffee maker.
class RK_SideRequestMover : public Carried {
public:
    int sideReqID = 0;
    bool needsProcess = false, isProcessed = false;

    void touched() override;  // in the coffee maker
    void frame() override;
    FIELDS_OF(Carried)

protected:
    Ref<Object> goal() const override;
    void letGo(const Ref<Object>& goal) override;

private:
    bool isInMachine() const { return RK_CoffeeMakerController::Instance->cup == *this; }
    void putIntoMachine(Vec3 place);
    float time = 0;  // in the machine
};

class RK_CandyController : public Touchable {
public:
    static inline Ref<RK_CandyController> Instance;

    int candyPrice = 20;
    Ref<Object> candyGO;  // template
    Ref<Object> full, empty;
    Ref<WorldText> availableCandyText;
    Ref<Sprite> buyMoreCandyBtn;
    Sound itemPick, checkout;

    int availableCandy = 5;

    void touched() override;
    void buy();
    void created() override { Instance = *this; }
    void started() override;
    void frame() override;
    FIELDS_OF(Touchable, candyPrice, candyGO, full, empty, availableCandyText, buyMoreCandyBtn, itemPick,
              checkout)

private:
    bool canBuyCandy() const;
    double nextAt = 0;
};

class RK_CandyMover : public Carried {
public:
    void touched() override {}
    FIELDS_OF(Carried)

protected:
    Ref<Object> goal() const override;
    void letGo(const Ref<Object>& goal) override;
};

class BuyMoreCandy : public Touchable {
public:
    void touched() override { RK_CandyController::Instance->buy(); }
    FIELDS_OF(Touchable)
};

}  // namespace action::restaurant
