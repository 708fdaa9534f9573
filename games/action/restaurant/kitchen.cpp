/*
 * Runs the path of food from a touched ingredient over grill and plate to customer or bin.
 * Touching an ingredient makes a copy with its own mover, which is in hand at once; goal() says
 * from its state where it may go, and letGo() carries that out. The grill's patty names the one
 * mover that lies there, and that mover's frame() counts its time. The plate keeps two lists in
 * step, layer objects and their numbers, and serves the numbers. Plate, grill and bin are reached
 * through Instance, so they must exist before anything is touched.
 */
#include "games/action/restaurant/kitchen.h"

#include "engine/base/format.h"
#include "games/action/restaurant/customers.h"

namespace action::restaurant {

namespace {
constexpr double sourceDelay = 1, plateDelay = 0.25;  // seconds
constexpr float minDeliveryDistance = 1, binReach = 2;
constexpr float layerHeight = 0.35f, layerDepth = 0.2f;
constexpr Vec3 onGrill{0, 0.75f, -0.1f};
constexpr float grillTimer = 3, grillKeepWarmTimer = 5;  // seconds
constexpr float goneTime = 0.15f;

bool isNear(const Object& one, const Object& other) { return distance(one, other) < minDeliveryDistance; }
}  // namespace

// ---- Ingredients

void RK_IngredientsController::touched() {
    if (!game().running() || gameTime() < nextAt) return;
    // What needs no grill goes straight to the plate, so a full plate stops it here.
    if (!needsProcess && RK_PlateController::Instance->isFull()) return;
    nextAt = gameTime() + sourceDelay;
    PlaySfx(*this, itemPick);
    const Ref<Object> item = copy(game().ingredientsArray[size_t(factoryID - 1)], object().position());
    RK_ProductMover& mover = item->add<RK_ProductMover>();
    mover.factoryID = factoryID;
    mover.state = needsProcess ? RK_ProductMover::State::raw : RK_ProductMover::State::plain;
    // take() runs frame() at once and asks for goal(), so number and state have to be set before.
    mover.take();
}

Ref<Object> RK_ProductMover::goal() const {
    const Ref<Object> plate = RK_PlateController::Instance->object(),
                      grill = RK_GrillController::Instance->object(),
                      bin = RK_TrashBinController::Instance->object();
    if (state == State::raw)
        return !RK_GrillController::Instance->patty && isNear(object(), *grill) ? grill : nullptr;
    if (state == State::burnt) return isNear(object(), *bin) ? bin : nullptr;
    return RK_PlateController::Instance->reaches(object()) ? plate : nullptr;
}

void RK_ProductMover::letGo(const Ref<Object>& goal) {
    // Let go over nothing, what belongs to the grill goes back there; the rest shrinks away.
    if (!goal && fries()) return layOnGrill();
    if (!goal) return scaleTo(object(), 0, goneTime).thenDestroy(), void();
    if (state == State::raw) {
        RK_GrillController::Instance->patty = *this;
        PlaySfx(*RK_GrillController::Instance, RK_GrillController::Instance->frySfx);
        return layOnGrill();
    }
    // Frees the grill for the next raw piece before this one goes to the bin or the plate.
    if (fries()) RK_GrillController::Instance->patty = nullptr;
    if (state == State::burnt) {
        RK_TrashBinController::Instance->take(RK_TrashBinController::Instance->deleteSfx, "- ￥ {0}");
        return destroy(object());
    }
    RK_PlateController::Instance->add(*this);
}

// ---- The grill

void RK_GrillController::touched() {
    if (patty) patty->touched();
}

void RK_GrillController::frame() {
    using State = RK_ProductMover::State;
    const State state = patty ? patty->state : State::plain;
    showChild(*lightGO, state == State::cooked ? 1 : state == State::burnt ? 2 : 0);
    heat->setOn(state == State::raw || state == State::burnt);
}

void RK_ProductMover::layOnGrill() {
    const Ref<Object> grill = RK_GrillController::Instance->object();
    object().setPosition(grill->position() + onGrill);
}

void RK_ProductMover::touched() {
    if (state != State::raw && !RK_PlateController::Instance->isFull()) take();
}

void RK_ProductMover::frame() {
    Carried::frame();
    // Raw food cooks on whatever the hand does, but cooked food stops ageing while anything but
    // the plate is carried.
    const bool handIsFree = !inHand || inHand == *RK_PlateController::Instance;
    if (!fries() || (state != State::raw && !handIsFree)) return;
    time += frameTime();
    const RK_GrillController& grill = *RK_GrillController::Instance;
    // become() sets time back to 0, so burning comes 5 seconds after cooking is done, 8 after it
    // was laid down if nothing pauses it.
    if (state == State::raw && time >= grillTimer) become(State::cooked, grill.readySfx);
    else if (state == State::cooked && time >= grillKeepWarmTimer) become(State::burnt, grill.overburnSfx);
}

void RK_ProductMover::become(State next, const Sound& sound) {
    state = next;
    time = 0;
    showStage(object(), int(state));
    PlaySfx(*RK_GrillController::Instance, sound);
}

// ---- The plate

void RK_PlateController::created() {
    Instance = *this;
    initialPosition = object().position();
}

// On a high stack as well as on the plate.
bool RK_PlateController::reaches(const Object& thing) const {
    if (isFull()) return false;
    // Three layers reach up to 1.05, so a thing held 2 above the plate is 0.95 from the top and
    // still counts.
    const Vec2 place = flat(object().position()), top{0, layerHeight * float(layers.size())};
    return distance(thing, place, place + top) < minDeliveryDistance;
}

void RK_PlateController::add(RK_ProductMover& ingredient) {
    const float n = float(layers.size());
    ingredient.object().setParent(object(), false);
    // The third layer (n = 2) lies 0.7 up and 0.5 nearer, so that it shows before those below.
    ingredient.object().setLocalPosition({0, layerHeight * n, -(layerDepth * n + 0.1f)});
    layers.emplace_back(ingredient.object());
    deliveryQueueItemsContent.push_back(ingredient.factoryID);
    // Just the mover goes; its object stays as a layer.
    destroy(ingredient);
}

void RK_PlateController::touched() {
    if (!layers.empty() && gameTime() >= nextAt) take();
}

bool RK_PlateController::isNearBin() const {
    return distance(object(), RK_TrashBinController::Instance->object()) < binReach;
}

Ref<Object> RK_PlateController::goal() const {
    if (const Ref<RK_CustomerController> customer = customerAt(object(), Reach::plate))
        return customer->object();
    return isNearBin() ? Ref<Object>(RK_TrashBinController::Instance->object()) : nullptr;
}

void RK_PlateController::letGo(const Ref<Object>& goal) {
    if (const Ref<RK_CustomerController> customer = goal ? goal->get<RK_CustomerController>() : nullptr) {
        customer->receiveOrder(deliveryQueueItemsContent);
        // The plate is emptied whether the order was right or not.
        clear();
    }
    if (goal && isNearBin()) {
        RK_TrashBinController::Instance->take(RK_TrashBinController::Instance->trashSfx, "- ￥{0}");
        clear();
    }
    // Served, thrown away or let go over nothing, the plate returns to its place.
    object().setPosition(initialPosition);
    nextAt = gameTime() + plateDelay;
}

void RK_PlateController::clear() {
    deliveryQueueItemsContent.clear();
    for (const Ref<Object>& layer : layers) destroy(layer);
    layers.clear();
}

// ---- The bin

void RK_TrashBinController::frame() {
    // The condition serves as the child's number: 1 while the thing in hand aims at the bin, else
    // 0.
    showChild(*state, Carried::inHand && Carried::inHand->isOver(object()));
}

void RK_TrashBinController::take(const Sound& sound, const std::string& price) const {
    PlaySfx(*this, sound);
    const Vec3 above = object().position() + Vec3(0, 0, -0.8f);
    // The text shows the loss as a positive number behind the minus of its format, while earn()
    // gets it negative.
    game().earn(-globalTrashLoss, formatText(price, globalTrashLoss), above);
}

}  // namespace action::restaurant
