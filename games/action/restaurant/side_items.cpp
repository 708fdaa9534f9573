/*
 * Tapping a source makes a copy that the finger carries, and the copy's own goal() and letGo()
 * decide where it may land and what happens there. A drink that needs processing makes two trips:
 * first into the coffee maker, which remembers it as its cup, then from there to a customer.
 * Anything else goes straight to a customer. The cup reference is the shared state: it keeps the
 * machine taken until the drink is delivered.
 */
#include "games/action/restaurant/side_items.h"

#include "engine/base/format.h"
#include "games/action/restaurant/customers.h"

namespace action::restaurant {

namespace {
constexpr double sourceDelay = 1, candyDelay = 0.25;  // seconds
constexpr float processTimer = 5;
constexpr float minDeliveryDistance = 1;
constexpr Vec3 underSpout{0.15f, -0.45f, -0.1f}, putBack{0.35f, -0.35f, -0.1f};
constexpr float inMachine = 1 / 1.5f;  // its scale
constexpr int candiesBought = 5, moneyToBuy = 100;
constexpr float goneTime = 0.15f;

// Null when no customer is in reach, which letGo() then sees as a drop on nothing.
Ref<Object> customerFor(const Object& carried, Reach reach) {
    const Ref<RK_CustomerController> customer = customerAt(carried, reach);
    return customer ? Ref<Object>(customer->object()) : nullptr;
}
}  // namespace

// ---- Drinks and sweets

void RK_SideRequestsController::touched() {
    if (!game().running() || gameTime() < nextAt) return;
    nextAt = gameTime() + sourceDelay;
    PlaySfx(*this, itemPick);
    // Ids count from 1, so id 1 takes entry 0 of the array.
    const Ref<Object> item = copy(game().sideRequestsArray[size_t(sideReqID - 1)], object().position());
    RK_SideRequestMover& mover = item->add<RK_SideRequestMover>();
    mover.sideReqID = sideReqID;
    mover.needsProcess = needsProcess;
    mover.take();
}

// A raw drink has no customer as its goal, so it cannot be handed over before it is processed. The
// machine counts as a goal while it has no cup and is less than 1 away.
Ref<Object> RK_SideRequestMover::goal() const {
    if (!needsProcess || isProcessed) return customerFor(object(), Reach::sideRequest);
    const RK_CoffeeMakerController& machine = *RK_CoffeeMakerController::Instance;
    const bool fits = !machine.cup && distance(object(), machine.object()) < minDeliveryDistance;
    return fits ? Ref<Object>(machine.object()) : nullptr;
}

void RK_SideRequestMover::letGo(const Ref<Object>& goal) {
    // A finished cup stays the machine's cup while it is carried, so a drop on nothing puts it
    // back instead of losing it.
    if (!goal && isInMachine()) return putIntoMachine(putBack);
    if (goal && needsProcess && !isProcessed) {
        RK_CoffeeMakerController::Instance->cup = *this;
        PlaySfx(*RK_CoffeeMakerController::Instance, RK_CoffeeMakerController::Instance->processSfx);
        return putIntoMachine(underSpout);
    }
    if (goal) goal->get<RK_CustomerController>()->ReceiveSideRequest(sideReqID);
    // Without this the machine would go on holding the delivered cup and take no other.
    if (isInMachine()) RK_CoffeeMakerController::Instance->cup = nullptr;
    scaleTo(object(), 0, goneTime).thenDestroy();
}

// ---- The coffee maker

void RK_CoffeeMakerController::touched() {
    if (cup) cup->touched();
}

void RK_CoffeeMakerController::frame() {
    const bool isOn = cup && !cup->isProcessed;
    showChild(*lightGO, isOn);
    pourGO->setOn(isOn);
}

void RK_SideRequestMover::putIntoMachine(Vec3 place) {
    object().setPosition(RK_CoffeeMakerController::Instance->object().position() + place);
    object().setLocalScale(inMachine);
}

// Only a finished cup can be picked up again. It was shrunk to two thirds for the machine and gets
// its full size back first.
void RK_SideRequestMover::touched() {
    if (!isProcessed) return;
    object().setLocalScale(1);
    take();
}

void RK_SideRequestMover::frame() {
    Carried::frame();
    // The order matters: time is added only when the first two tests fail, so it runs just for an
    // unfinished cup inside the machine.
    if (isProcessed || !isInMachine() || (time += frameTime()) < processTimer) return;
    isProcessed = true;
    showStage(object(), 1);
}

// ---- Candy

void RK_CandyController::started() { object().setOn(game().canUseCandy); }

bool RK_CandyController::canBuyCandy() const {
    return game().running() && availableCandy < 1 && game().totalMoneyMade >= moneyToBuy;
}

void RK_CandyController::frame() {
    availableCandyText->text = formatText("x{0}", availableCandy);
    full->setOn(availableCandy > 0);
    empty->setOn(availableCandy < 1);
    buyMoreCandyBtn->object().setOn(availableCandy < 1);
    // The button is dimmed, not blocked, while too little money was made; buy() repeats the test
    // itself.
    buyMoreCandyBtn->color.a = canBuyCandy() ? 1 : 0.5f;
}

// The stock is not reduced here but on delivery, so a candy dropped on nothing costs nothing.
void RK_CandyController::touched() {
    if (!game().running() || gameTime() < nextAt || availableCandy < 1) return;
    nextAt = gameTime() + candyDelay;
    PlaySfx(*this, itemPick);
    copy(candyGO, object().position())->add<RK_CandyMover>().take();
}

void RK_CandyController::buy() {
    if (!canBuyCandy()) return;
    // With the default price this is 5 * 20 = 100, equal to moneyToBuy, but that threshold does
    // not follow a change of candyPrice.
    const int price = candiesBought * candyPrice;
    availableCandy += candiesBought;
    PlaySfx(*this, checkout);
    game().earn(-price, formatText("-￥{0}", price), object().position() + Vec3(3, 0, 0));
}

Ref<Object> RK_CandyMover::goal() const { return customerFor(object(), Reach::candy); }

void RK_CandyMover::letGo(const Ref<Object>& goal) {
    if (goal) {
        goal->get<RK_CustomerController>()->ReceiveCandy();
        RK_CandyController::Instance->availableCandy--;
    }
    scaleTo(object(), 0, goneTime).thenDestroy();
}

}  // namespace action::restaurant
