/*
 * Works out one useful drag from the present state of plate, grill, coffee maker and customers,
 * and changes nothing itself. A burnt patty is cleared first, then each waiting customer is tried
 * in turn for a product step and, failing that, a side request step. Candy can come before the
 * step of the first customer in line. If no customer yields a move, a plate that fits no order
 * goes to the bin. Since nothing is remembered between calls, the caller asks again after the
 * state has changed.
 */
#include "games/action/restaurant/way.h"

#include "games/action/restaurant/customers.h"
#include "games/action/restaurant/kitchen.h"
#include "games/action/restaurant/side_items.h"

namespace action::restaurant {

namespace {
constexpr float goesSoon = 0.2f;  // of its patience is left

using Customer = Ref<RK_CustomerController>;

// Finds the source whose id field, given as a member pointer, equals the wanted number; the result
// is empty if there is none.
template <class Source, class Number>
Ref<Object> sourceOf(Number Source::*number, int wanted) {
    for (const Ref<Source>& source : findAll<Source>())
        if ((*source).*number == wanted) return source->object();
    return {};
}

// The size test has to come first, or std::equal could read past the end of product. For product
// {1, 2, 3} the stack {1, 2} fits and {2} does not; an empty stack fits everything.
bool beginsLike(const std::vector<int>& product, const std::vector<int>& stack) {
    return stack.size() <= product.size() && std::equal(stack.begin(), stack.end(), product.begin());
}

// Whoever waits; the one for whom the plate is being filled comes first, then the one who waits longest.
std::vector<Customer> inTurn(const std::vector<int>& stack) {
    std::vector<Customer> waiting = findAll<RK_CustomerController>();
    std::erase_if(waiting, [](const Customer& one) { return !one->waits(); });
    // Stable, so the order within both groups is kept. With an empty plate nobody is moved
    // forward.
    std::ranges::stable_partition(waiting, [&](const Customer& one) {
        return !stack.empty() && beginsLike(one->wantedProduct(), stack);
    });
    return waiting;
}

std::optional<Move> towardsProduct(const Customer& customer) {
    const RK_PlateController& plate = *RK_PlateController::Instance;
    const RK_GrillController& grill = *RK_GrillController::Instance;
    const std::vector<int>& stack = plate.deliveryQueueItemsContent;
    const std::vector<int> product = customer->wantedProduct();
    // Past this line and the next, the stack is a true beginning of the product, so
    // product[stack.size()] below is in range.
    if (product.empty() || !beginsLike(product, stack)) return {};
    if (stack == product) return Move{plate.object(), customer->object()};

    // What needs the grill goes there first.
    for (size_t i = stack.size(); i < product.size() && !grill.patty; i++) {
        // Looks beyond the next ingredient so that grilling starts early. For {1, 4, 2} with 4
        // from the grill and an empty plate, 4 goes to the grill first, then 1 to the plate.
        const Ref<Object> source = sourceOf(&RK_IngredientsController::factoryID, product[i]);
        if (source && source->get<RK_IngredientsController>()->needsProcess)
            return Move{source, grill.object()};
    }
    const Ref<Object> source = sourceOf(&RK_IngredientsController::factoryID, product[stack.size()]);
    if (!source) return {};
    if (!source->get<RK_IngredientsController>()->needsProcess) return Move{source, plate.object()};
    // The patty cannot be null here: with an empty grill the loop above would have returned for
    // this same ingredient. Until it is cooked there is nothing to do for this product.
    if (grill.patty->state == RK_ProductMover::State::cooked) return Move{grill.object(), plate.object()};
    return {};
}

std::optional<Move> towardsSideRequest(const Customer& customer) {
    const int wanted = customer->wantedSideRequest();
    // 0 stands for no side request.
    if (wanted == 0) return {};
    const Ref<Object> source = sourceOf(&RK_SideRequestsController::sideReqID, wanted);
    if (!source) return {};
    if (!source->get<RK_SideRequestsController>()->needsProcess) return Move{source, customer->object()};
    const RK_CoffeeMakerController& machine = *RK_CoffeeMakerController::Instance;
    // An empty machine gets the drink, a finished cup goes to the customer, and a cup still in
    // process means waiting.
    if (!machine.cup) return Move{source, machine.object()};
    if (machine.cup->isProcessed) return Move{machine.object(), customer->object()};
    return {};
}
}  // namespace

std::optional<Move> nextMove() {
    const RK_PlateController& plate = *RK_PlateController::Instance;
    const RK_GrillController& grill = *RK_GrillController::Instance;
    const Ref<Object> bin = RK_TrashBinController::Instance->object();
    if (grill.patty && grill.patty->state == RK_ProductMover::State::burnt && !plate.isFull())
        return Move{grill.object(), bin};
    const std::vector<Customer> waiting = inTurn(plate.deliveryQueueItemsContent);
    const RK_CandyController& candy = *RK_CandyController::Instance;
    for (const Customer& customer : waiting) {
        std::optional<Move> move = towardsProduct(customer);
        if (!move) move = towardsSideRequest(customer);
        const bool isServedNow = move && move->to == customer->object();
        // Only the first in line is offered candy, and not when the found move already ends at
        // that customer.
        if (customer == waiting.front() && !isServedNow && customer->patienceLeft() < goesSoon &&
            game().canUseCandy && candy.availableCandy > 0)
            return Move{candy.object(), customer->object()};
        // A customer whose order has to wait gives no move, so the next one is served meanwhile.
        if (move) return move;
    }
    // Nobody wants what lies on the plate.
    const auto wantsProduct = [](const Customer& one) { return !one->wantedProduct().empty(); };
    const auto wantsThis = [&](const Customer& one) {
        return beginsLike(one->wantedProduct(), plate.deliveryQueueItemsContent);
    };
    // An empty plate fits every order, so it is never sent to the bin. If nobody wants a product,
    // the plate is left as it is.
    if (std::ranges::any_of(waiting, wantsProduct) && std::ranges::none_of(waiting, wantsThis))
        return Move{plate.object(), bin};
    return {};
}

}  // namespace action::restaurant
