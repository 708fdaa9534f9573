/*
 * Takes a customer from its entry to its exit and picks the one that a carried thing reaches.
 * created() composes and shows the order; frame() then walks, sits down and burns patience by
 * state. Running out of patience, a wrong item and full service end in Leave(), which plays its
 * animations and switches to walkingOut, after which frame() frees the seat and destroys the
 * object. What has been served is kept in two flags, and an order for a side item alone starts
 * with the product's flag already set.
 */
#include "games/action/restaurant/customers.h"

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "engine/base/smoothing.h"
#include "engine/draw/model.h"
#include "games/action/restaurant/product_image.h"

namespace action::restaurant {

namespace {
constexpr float patienceASecond = 1.2f;
constexpr float barFalls = 1.05f;  // half its length: it burns down from the top
constexpr float exitX = 10;
constexpr float stepHeight = 0.125f, stepPace = 10, lowered = 0.25f;

constexpr float walksTowards = 135, turnTime = 0.25f;  // degrees, seconds
constexpr float behind = 1.3f;

constexpr float noSideRequest = 0.3f, onlySideRequest = 0.75f;
// In the bubble.
constexpr Vec2 orderRoom{2.0f, 2.2f}, productRoom{1.5f, 2.2f};
constexpr Vec2 productPlace{-0.24f, 0}, sidePlace{0.72f, -0.62f};
constexpr float sideAlone = 1.6f, sideBeside = 0.76f;  // scales
constexpr float restTime = 0.35f;
constexpr int finished = 1;  // a cooked patty, a full cup

constexpr float plateReach = 1, otherReach = 2;
}  // namespace

// ---- The order

void RK_CustomerController::created() {
    currentCustomerPatience = customerPatience;
    creationTime = gameTime();
    startingHeight = object().position().y;
    timeVariance = randomFloat(0, 1);
    object().name = "Customer_" + std::to_string(randomInt(100, 10000));
    for (const auto& part : {requestBubble, patienceBarBG, patienceBarFG}) part->setOn(false);
    composeOrder();
    showOrder();
    showMood(calm);
    setOut();
}

// With randomFloat() even over 0..1, a quarter want a side item alone, 52.5 percent a product with
// one (0.75 times 0.7) and 22.5 percent just a product. customerNeeds is set even for a side item
// alone, since Settle() takes the price from it.
void RK_CustomerController::composeOrder() {
    if (customerNeeds == 0) customerNeeds = game().drawProduct();
    const int kinds = int(game().sideRequestsArray.size());
    if (randomFloat() > noSideRequest) customerSideReq = randomInt(0, kinds);
    if (randomFloat() <= onlySideRequest) return;
    mainOrderIsFulfilled = true;
    customerSideReq = randomInt(0, kinds);
}

void RK_CustomerController::showOrder() {
    const bool withSide = customerSideReq >= 0;
    if (!mainOrderIsFulfilled) {
        const auto& layers = (*game().availableProducts)[size_t(customerNeeds)].ingredientsIDs;
        productImage = makeProductImage(game().ingredientsArray, layers, positionDummy,
                                        withSide ? productRoom : orderRoom);
        if (withSide) productImage->setLocalPosition(deep(productPlace));
    }
    if (withSide) {
        sideReq = copy(game().sideRequestsArray[size_t(customerSideReq)], positionDummy);
        // Without a productImage the side item has the bubble to itself: it stays in the middle
        // and is shown larger.
        if (productImage) sideReq->setLocalPosition(deep(sidePlace, -1));
        sideReq->setLocalScale(productImage ? sideBeside : sideAlone);
        showStage(*sideReq, finished);
    }
    for (const Ref<Model>& model : positionDummy->getAllBelow<Model>(true)) model->shadow = false;
}

// It moves to the middle and is as large as there.
void RK_CustomerController::showRestOfOrder() const {
    const Ref<Object>& rest = mainOrderIsFulfilled ? sideReq : productImage;
    moveLocalTo(*rest, {0, 0, 0}, restTime).ease(Ease::InOutQuad);
    if (mainOrderIsFulfilled) scaleTo(*rest, sideAlone, restTime).ease(Ease::OutBack);
}

std::vector<int> RK_CustomerController::wantedProduct() const {
    if (mainOrderIsFulfilled) return {};
    return (*game().availableProducts)[size_t(customerNeeds)].ingredientsIDs;
}

int RK_CustomerController::wantedSideRequest() const {
    // Numbers are one above the index: index 2 is asked for as 3, and -1 becomes 0, for none.
    return sideRequestIsFulfilled ? 0 : customerSideReq + 1;
}

// ---- Coming, waiting, going

void RK_CustomerController::goToSeat(int seat, float x) {
    mySeat = seat;
    destination = x;
}

void RK_CustomerController::frame() {
    if (state == State::coming) {
        walk();
        if (object().position().x >= destination) sitDown();
    } else if (state == State::waiting) {
        losePatience();
    } else if (state == State::walkingOut) {
        walk();
        if (object().position().x < exitX) return;
        game().freeSeat(mySeat);
        destroy(object());
    }
}

// Behind those who sit.
void RK_CustomerController::setOut() {
    figure->setPose(Figure::Pose::walk);
    figure->object().setLocalAngles({0, walksTowards, 0});
    figure->object().move({0, 0, behind});
}

void RK_CustomerController::walk() {
    const float x = object().position().x + speed * frameTime();
    const float step = std::sin(stepPace * (float(gameTime() - creationTime) + timeVariance));
    // The height is worked out from startingHeight each time, so it can't drift; it swings between
    // 0.375 and 0.125 below it. timeVariance keeps customers out of step.
    object().setPosition(Vec2(x, startingHeight - lowered + stepHeight * step));
}

void RK_CustomerController::sitDown() {
    state = State::waiting;
    figure->setPose(Figure::Pose::idle);
    // Undoes the shift of setOut(), which comes again on the way out.
    figure->object().move({0, 0, -behind});
    turnTo(figure->object(), Axis::y, 180, turnTime);
    for (const auto& part : {requestBubble, patienceBarBG, patienceBarFG}) part->setOn(true);
}

void RK_CustomerController::losePatience() {
    currentCustomerPatience -= patienceASecond * frameTime();
    const float left = patienceLeft();
    patienceBarFG->setLocalScale({left, 1, 1});
    // The bar shrinks about its middle, so it is shifted too: at half patience by 1.05 * (0.5 - 1)
    // = -0.525, which keeps one end in place. Starting from 30, that is after 12.5 seconds.
    patienceBarFG->setLocalPosition({barFalls * (left - 1), 0, 0});
    showMood(left <= 0.5f ? impatient : calm);
    if (left > 0) return;
    patienceBarFG->setOn(false);
    Leave();
}

void RK_CustomerController::showMood(Mood mood) {
    showChild(*customerMoods, mood);
    showChild(*patienceBarFG, mood == impatient);
    // The mood is first shown before anyone sits, and a walking figure must keep its pose.
    if (state == State::waiting) figure->setPose(mood == impatient ? Figure::Pose::wave : Figure::Pose::idle);
}

Routine RK_CustomerController::Leave() {
    if (isLeaving()) co_return;
    // Set before the first wait, so that a second call ends at the check above.
    state = State::leaving;
    // Animate() is not awaited. The bar needs 0.6 seconds; the bubble starts at 0.3 and is still
    // shrinking when the walk begins at 0.7.
    Animate(patienceBarBG, 0.7f, 0.8f);
    co_await seconds(0.3);
    Animate(requestBubble, 0.75f, 0.95f);
    co_await seconds(0.4);
    state = State::walkingOut;
    setOut();
}

// It swells and is gone.
Routine RK_CustomerController::Animate(Ref<Object> thing, float in, float out) {
    const Vec3 size = thing->localScale();
    co_await scaleTo(*thing, {out, size.y, size.z}, 0.1f)
        .from(Vec3(in, size.y, size.z))
        .ease(Ease::InOutQuad);
    co_await scaleTo(*thing, {0.01f, 0.01f, size.z}, 0.5f).ease(Ease::InOutQuad);
    thing->setOn(false);
}

// ---- Served

void RK_CustomerController::receiveOrder(const std::vector<int>& order) {
    // The layers must match in order as well as in kind, the lowest first.
    if (order != (*game().availableProducts)[size_t(customerNeeds)].ingredientsIDs) return OrderIsIncorrect();
    mainOrderIsFulfilled = true;
    if (productImage) productImage->setOn(false);
    SettleWhenServed();
}

void RK_CustomerController::ReceiveSideRequest(int number) {
    if (number != customerSideReq + 1) return OrderIsIncorrect();
    sideRequestIsFulfilled = true;
    sideReq->setOn(false);
    SettleWhenServed();
}

void RK_CustomerController::ReceiveCandy() {
    PlaySfx(*this, receivedSomethingGoodSfx);
    currentCustomerPatience = customerPatience;
}

void RK_CustomerController::OrderIsIncorrect() {
    // Leave() below ends the waiting state, so losePatience() won't replace this mood.
    showMood(wrongOrder);
    PlaySfx(*this, orderIsNotOkSfx);
    Leave();
}

// Whoever ordered nothing but a product still takes it on the way out, and pays.
void RK_CustomerController::SettleWhenServed() {
    const bool isServed = customerSideReq < 0 || (mainOrderIsFulfilled && sideRequestIsFulfilled);
    // While leaving, an order with a side item is no longer paid: its last part just brings the
    // sound.
    if (isServed && (customerSideReq < 0 || !isLeaving())) return Settle();
    PlaySfx(*this, receivedSomethingGoodSfx);
    if (!isServed) showRestOfOrder();
}

// The tip is what was left of its patience, or less than nothing after a candy.
void RK_CustomerController::Settle() {
    // Time counts from creation, the walk in included, at one a second: with 30 of patience, 12
    // seconds add 18 to the price, and 40 seconds after a candy take 10 off it.
    const int bonus = rounded(customerPatience - float(gameTime() - creationTime));
    const int pay = bonus + (*game().availableProducts)[size_t(customerNeeds)].price;
    game().earn(pay, formatText("￥{0}", pay), object().position() + Vec3(0, 0, -0.8f));
    showMood(served);
    // Comes after showMood(), which would put a waiting customer back to idle.
    figure->setPose(Figure::Pose::cheer);
    PlaySfx(*this, orderIsOkSfx);
    Leave();
}

// ---- Whom a carried thing reaches

Ref<RK_CustomerController> customerAt(const Object& carried, Reach reach) {
    Ref<RK_CustomerController> taker;
    std::pair<bool, float> best;
    for (const Ref<RK_CustomerController>& one : findAll<RK_CustomerController>()) {
        if (reach == Reach::sideRequest && !one->orderedSideRequest()) continue;
        const Vec2 mouth = flat(one->object().position()), bubble = flat(one->requestBubble->position());
        // Anywhere between body and bubble will do; for a candy the line shrinks to one point.
        const float away = distance(carried, mouth, reach == Reach::candy ? mouth : bubble);
        if (away >= (reach == Reach::plate ? plateReach : otherReach)) continue;
        // false sorts before true, so someone waiting 1.5 away beats someone leaving 0.4 away;
        // distance decides between equals.
        const std::pair now{!one->waits(), away};
        // best starts at {false, 0}, which nothing could beat, so the first one is taken without
        // comparing.
        if (!taker || now < best) taker = one, best = now;
    }
    return taker;
}

}  // namespace action::restaurant
