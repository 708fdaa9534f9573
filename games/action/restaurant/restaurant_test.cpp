/*
 * Plays the restaurant with a simulated hand and checks its rules. nextMove looks at the plate,
 * the grill, the coffee maker and the waiting guests and names one drag; follow lets a PlayingHand
 * carry out such drags until it stops, and err mixes in wrong ones. With these, whole levels are
 * played to see whether children can win them. The other tests open a scene, drag things or speak
 * to a guest directly, let time run, and compare money, stacks and stored progress. Many of them
 * depend on exact waiting times.
 */
#include "games/action/restaurant/customers.h"
#include "games/action/restaurant/kitchen.h"
#include "games/action/restaurant/menus.h"
#include "games/action/restaurant/side_items.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"

namespace action::restaurant {
namespace {

// ---- A player who knows what serves the customers next

struct Move {
    Ref<Object> from, to;
    bool operator==(const Move&) const = default;
};

constexpr float goesSoon = 0.2f;  // of its patience is left

using Customer = Ref<RK_CustomerController>;

// Finds the source whose given number field has the wanted value, so ingredients and side requests
// can share one search. It is empty if the scene has no such source.
template <class Source, class Number>
Ref<Object> sourceOf(Number Source::*number, int wanted) {
    for (const Ref<Source>& source : findAll<Source>())
        if ((*source).*number == wanted) return source->object();
    return {};
}

// An empty stack begins like every product, so an empty plate suits whoever orders one. The size
// is compared first because std::equal reads as many entries of product as stack has.
bool beginsLike(const std::vector<int>& product, const std::vector<int>& stack) {
    return stack.size() <= product.size() && std::equal(stack.begin(), stack.end(), product.begin());
}

// Whoever waits; the one for whom the plate is being filled comes first, then the one who waits longest.
std::vector<Customer> inTurn(const std::vector<int>& stack) {
    std::vector<Customer> waiting = findAll<RK_CustomerController>();
    std::erase_if(waiting, [](const Customer& one) { return !one->waits(); });
    // The partition is stable, so both groups keep their order. With nothing on the plate nobody
    // is put in front.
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
    // No product is wanted, or the plate already holds something that this guest did not order.
    if (product.empty() || !beginsLike(product, stack)) return {};
    if (stack == product) return Move{plate.object(), customer->object()};

    // What needs the grill goes there first.
    for (size_t i = stack.size(); i < product.size() && !grill.patty; i++) {
        // The loop looks beyond the next layer, so a patty can fry while the layers below it are
        // being stacked. For {4, 6, 2, 5} and an empty plate, 6 goes on the grill before 4 goes on
        // the plate.
        const Ref<Object> source = sourceOf(&RK_IngredientsController::factoryID, product[i]);
        if (source && source->get<RK_IngredientsController>()->needsProcess)
            return Move{source, grill.object()};
    }
    const Ref<Object> source = sourceOf(&RK_IngredientsController::factoryID, product[stack.size()]);
    if (!source) return {};
    if (!source->get<RK_IngredientsController>()->needsProcess) return Move{source, plate.object()};
    // There is a patty here: with an empty grill, the loop above would already have sent this
    // ingredient there.
    if (grill.patty->state == RK_ProductMover::State::cooked) return Move{grill.object(), plate.object()};
    // Raw or burnt, it is of no use for the plate now; the caller may find something else to do.
    return {};
}

std::optional<Move> towardsSideRequest(const Customer& customer) {
    const int wanted = customer->wantedSideRequest();
    // 0 stands for no side request, or none any more.
    if (wanted == 0) return {};
    const Ref<Object> source = sourceOf(&RK_SideRequestsController::sideReqID, wanted);
    if (!source) return {};
    if (!source->get<RK_SideRequestsController>()->needsProcess) return Move{source, customer->object()};
    const RK_CoffeeMakerController& machine = *RK_CoffeeMakerController::Instance;
    // A cup has to go through the machine first. While one is being made there is nothing to do
    // for this guest.
    if (!machine.cup) return Move{source, machine.object()};
    if (machine.cup->isProcessed) return Move{machine.object(), customer->object()};
    return {};
}
// None: nobody waits, or something is still in the making.
std::optional<Move> nextMove() {
    const RK_PlateController& plate = *RK_PlateController::Instance;
    const RK_GrillController& grill = *RK_GrillController::Instance;
    const Ref<Object> bin = RK_TrashBinController::Instance->object();
    // A burnt patty blocks the grill, so it goes before any guest is served. With a full plate
    // this is put off, and the plate is dealt with first.
    if (grill.patty && grill.patty->state == RK_ProductMover::State::burnt && !plate.isFull())
        return Move{grill.object(), bin};
    const std::vector<Customer> waiting = inTurn(plate.deliveryQueueItemsContent);
    const RK_CandyController& candy = *RK_CandyController::Instance;
    for (const Customer& customer : waiting) {
        std::optional<Move> move = towardsProduct(customer);
        // The product comes first; a side item is fetched when the product cannot be moved
        // forward.
        if (!move) move = towardsSideRequest(customer);
        const bool isServedNow = move && move->to == customer->object();
        // Candy goes only to the first in turn, and not if the move found already hands that guest
        // something.
        if (customer == waiting.front() && !isServedNow && customer->patienceLeft() < goesSoon &&
            game().canUseCandy && candy.availableCandy > 0)
            return Move{candy.object(), customer->object()};
        if (move) return move;
    }
    // Nobody wants what lies on the plate.
    const auto wantsProduct = [](const Customer& one) { return !one->wantedProduct().empty(); };
    const auto wantsThis = [&](const Customer& one) {
        return beginsLike(one->wantedProduct(), plate.deliveryQueueItemsContent);
    };
    // Thrown away only if somebody wants a product and none begins like this stack. An empty plate
    // fits everyone and so stays, and a stack is kept while the guests want side items alone.
    if (std::ranges::any_of(waiting, wantsProduct) && std::ranges::none_of(waiting, wantsThis))
        return Move{plate.object(), bin};
    return {};
}

class Restaurant : public GameTest {
protected:
    static void openLevel(int level) {
        const auto levels = loadData<std::vector<RK_CareerLevelSetup>>("restaurant/levels.data");
        // Has to come before the scene is loaded, since the game reads these values in created.
        storeLevel(level, (*levels)[size_t(level - 1)]);
        loadScene("RestaurantKitGame");
        runFrame(0, false);
        runFrame(0.01, false);
    }

    static Vec3 at(const std::string& name) { return findObject(name)->position(); }
    static void drag(Vec3 from, Vec3 to) {
        carry(pointOnScreen(from), {pointOnScreen(to)});
        letGo();
    }
    // A guest who has just come in and wants this product, and with it a side item, or none.
    static RK_CustomerController& seat(int product, int side) {
        const Ref<Object> bear = game().customers.front();
        // Set on the template before it is copied, so that the copy is made with the order.
        // Product 11 becomes 10, its place in the list.
        bear->get<RK_CustomerController>()->customerNeeds = product - 1;
        const double wantsSide = side > 0 ? 0.5 : 0.1;
        // The random draws are fixed in the order in which the guest takes them. A guest who wants
        // a side item takes one more, the item's number counted from 0, hence side - 1. The script
        // must be set before the copy is made.
        if (side > 0) sharedRandom().script({0, 500, wantsSide, double(side - 1), 0.5});
        else sharedRandom().script({0, 500, wantsSide, 0.5});
        RK_CustomerController& guest = *::copy(bear, Vec3(-11, 0.8f, 0.2f))->get<RK_CustomerController>();
        guest.goToSeat(0, -5.5f);
        return guest;
    }

    static void make(const Move& move, PlayingHand& hand, float speed) {
        hand.stroke({pointOnScreen(move.from->position()), pointOnScreen(move.to->position())}, speed);
    }
    // Knows by itself what comes next.
    static void follow(PlayingHand& hand, float speed = 900) {
        while (hand.plays()) {
            // The move is worked out anew after each stroke, so a drag that failed is simply tried
            // again.
            if (const std::optional<Move> move = nextMove()) make(*move, hand, speed);
            else hand.wait(0.2f);
        }
    }
    // Puts something else on the plate every fifth time.
    static void err(PlayingHand& hand) {
        // A fixed seed of its own keeps the mistakes the same in each run and leaves the game's
        // random numbers alone.
        Random chance(1);
        while (hand.plays()) {
            std::optional<Move> move = nextMove();
            // The chance is tried only when there is a move to make, so mistakes take the place of
            // real moves and not of waiting.
            if (move && randomChance(0.2f, chance))
                move = {pick(findAll<RK_IngredientsController>(), chance)->object(),
                        RK_PlateController::Instance->object()};
            if (move) make(*move, hand, 600);
            else hand.wait(0.2f);
        }
    }
    static LevelProof proofOf(int level) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [](PlayingHand& hand) { follow(hand, hand.kind.late > 0.3f ? 500 : 900); },
                      .stars = [] { return game().stars; },
                      .atMost = 200});
    }
};

// Tells how children of many kinds fare in each level.
TEST_F(Restaurant, DISABLED_Tune) {
    // GoogleTest leaves out names that begin with DISABLED_ unless told otherwise. This one
    // expects nothing and only prints a table for whoever balances the levels.
    const std::vector<HandKind> hands{{"quick", 0.3f},     {"school", 1, 10},     {"child", 1.8f, 20},
                                      {"small", 2.6f, 30}, {"slowest", 3.5f, 40}, {"errs", 1.2f, 20}};
    for (int level = 1; level <= 24; level++) {
        std::string line = "level " + std::to_string(level);
        for (const HandKind& kind : hands) {
            int stars = 0, won = 0;
            float time = 0;
            const int runs = 10;
            for (int run = 0; run < runs; run++) {
                // Each pair of run and level has its own seed: run 2 of level 8 gets 208. It is
                // set before the level opens, so the guests are the same for all kinds of hands.
                seedRandom(uint64_t(run * 100 + level));
                openLevel(level);
                const double start = sceneTime();
                // stars stays empty until the level is over and holds 0 when it is lost, so a lost
                // level ends the play too and the value can be read below.
                auto plays = [] { return !game().stars; };
                PlayingHand hand(kind, plays, run + 1);
                if (kind.name == "errs") err(hand);
                else follow(hand, kind.late > 1.5f ? 450 : 800);
                stars += *game().stars;
                won += *game().stars > 0;
                // Each run adds a tenth of its length, which makes the sum the average.
                time += float(sceneTime() - start) / float(runs);
            }
            line += formatText("  {0}: {1}/{2} {3}* {4}s", kind.name, won, runs, float(stars) / float(runs),
                               int(time));
        }
        std::cout << line << std::endl;
    }
}

TEST_F(Restaurant, LevelsAreWonByChildrenOfAllKinds) {
    // A sample from the start to near the end of the career, as playing through a level with many
    // hands takes long.
    for (const int level : {1, 8, 14, 23}) {
        const LevelProof proof = proofOf(level);
        EXPECT_GE(proof.won(), 0.8f) << "level " << level << "\n" << proof;
    }
}

// ---- The kitchen

TEST_F(Restaurant, StacksOnThePlateAndThrowsAway) {
    open("RestaurantKitGame");
    RK_PlateController& plate = *RK_PlateController::Instance;
    drag(at("Source4"), at("PlateController"));
    drag(at("Source2"), at("PlateController") + Vec3(0, 1.2f, 0));  // on top of what lies there
    // Waits before the next drag, so that the one beside the plate is refused for its place and
    // not for coming too soon.
    runSeconds(1);
    drag(at("Source2"), at("PlateController") + Vec3(1.2f, 0, 0));  // beside it: lost
    EXPECT_EQ(plate.deliveryQueueItemsContent, std::vector({4, 2}));
    drag(at("Source1"), at("PlateController"));
    // The newest layer is the last child of the plate.
    const Vec3 third = plate.object().child(plate.object().childCount() - 1).localPosition();
    EXPECT_NEAR(third.y, 0.7f, 0.001f);
    EXPECT_NEAR(third.z, -0.5f, 0.001f);

    // Full: it takes no more until it is emptied.
    carry(pointOnScreen(at("PlateController")), {pointOnScreen(at("Bin"))});
    // The plate is held over the bin while the settings open, and let go during the pause. Closing
    // them again must not finish the throw.
    shell()->openSettings();
    runSeconds(0.2);
    letGo();
    shell()->settings->get<Page>()->close();
    runSeconds(0.3);
    EXPECT_FALSE(plate.deliveryQueueItemsContent.empty()) << "a pause gives nothing away";
    while (!plate.isFull()) runSeconds(1), drag(at("Source1"), at("PlateController"));
    runSeconds(1);
    // One more than the plate takes: the stack stays at maxSlotState.
    drag(at("Source1"), at("PlateController"));
    EXPECT_EQ(int(plate.deliveryQueueItemsContent.size()), game().maxSlotState);

    const Vec3 rest = at("PlateController");
    drag(rest, {0, 3, 0});
    EXPECT_TRUE(plate.isFull()) << "let go over nothing";
    // The plate has gone back to where it was taken from.
    EXPECT_EQ(at("PlateController"), rest);
    runSeconds(0.3);
    drag(rest, at("Bin"));
    EXPECT_TRUE(plate.deliveryQueueItemsContent.empty());
    // The loss is taken once for the whole plate, not for each of the six layers.
    EXPECT_EQ(game().totalMoneyMade, -15);
    EXPECT_EQ(textAt("Play/Page/Score"), "￥-15");
}

TEST_F(Restaurant, GrillsAndBurns) {
    open("RestaurantKitGame");
    // A reference to the grill's own field, so it shows what lies there now, also after a patty
    // has left or another has come.
    const Ref<RK_ProductMover>& patty = RK_GrillController::Instance->patty;
    drag(at("Source6"), at("Grill"));
    // Just short of done: the drag that follows must leave the patty where it is, and 0.3 seconds
    // later it is cooked.
    runSeconds(2.8);
    drag(at("Grill"), at("PlateController"));
    ASSERT_TRUE(patty) << "still raw";
    runSeconds(0.3);
    EXPECT_EQ(patty->state, RK_ProductMover::State::cooked);

    carry(pointOnScreen(at("Grill")), {{960, 900}});
    // Longer than the 5 seconds that burn it below, so it would be burnt by now if its time ran on
    // in the hand.
    runSeconds(6);
    EXPECT_EQ(patty->state, RK_ProductMover::State::cooked) << "nothing burns in the hand";
    letGo();
    EXPECT_TRUE(patty) << "it goes back";
    runSeconds(5);
    EXPECT_EQ(patty->state, RK_ProductMover::State::burnt);
    // The plate refuses a burnt patty, which leaves the bin as the only way to clear the grill.
    drag(at("Grill"), at("PlateController"));
    ASSERT_TRUE(patty) << "nobody eats it";
    drag(at("Grill"), at("Bin"));
    EXPECT_FALSE(patty);
    EXPECT_EQ(game().totalMoneyMade, -15);

    // The grill can be used again after the bin, and a cooked patty arrives on the plate under the
    // number of its source, 6.
    drag(at("Source6"), at("Grill"));
    runSeconds(3.1);
    drag(at("Grill"), at("PlateController"));
    EXPECT_FALSE(patty);
    EXPECT_EQ(RK_PlateController::Instance->deliveryQueueItemsContent, std::vector({6}));
}

// ---- Guests

TEST_F(Restaurant, GuestsPayForWhatTheyOrdered) {
    // Product 11 is {4, 6, 2, 5} from the lowest up. Two layers swapped or one left out pays
    // nothing, and a wrong side item spoils a right product. With the side item still owed nothing
    // is paid yet, and the guest goes on waiting.
    const struct {
        int side;                // that is ordered too
        std::vector<int> order;  // as it is served
        std::vector<int> sidesGiven;
        int pays;  // 10 s after the guest came
    } cases[] = {
        {0, {4, 6, 2, 5}, {}, 120 + 30}, {0, {4, 2, 6, 5}, {}, 0},         {0, {4, 6, 2}, {}, 0},
        {2, {4, 6, 2, 5}, {}, 0},        {2, {4, 6, 2, 5}, {2}, 120 + 30}, {2, {4, 6, 2, 5}, {1}, 0},
    };
    for (const auto& [side, order, sidesGiven, pays] : cases) {
        // Opened anew for each case, so the money starts from 0 and no earlier guest is left.
        open("RestaurantKitGame");
        RK_CustomerController& guest = seat(11, side);
        // What is paid depends on when the guest is served, so each case is served after the same
        // 10 seconds.
        runSeconds(10);
        guest.receiveOrder(order);
        // The side item is handed over after the product, so the last case shows a guest who
        // already has the right food.
        for (const int one : sidesGiven) guest.ReceiveSideRequest(one);
        EXPECT_EQ(game().totalMoneyMade, pays) << side << " " << order.size() << " " << sidesGiven.size();
        const bool waitsForMore = side > 0 && sidesGiven.empty();
        EXPECT_EQ(guest.waits(), waitsForMore);
    }
}

TEST_F(Restaurant, CandyGivesBackPatience) {
    open("RestaurantKitGame");
    RK_CustomerController& guest = seat(11, 0);
    // After 30 seconds less than half is left, so the candy has something to give back.
    runSeconds(30);
    const float left = guest.patienceLeft();
    EXPECT_LT(left, 0.5f);
    RK_CandyController& candy = *RK_CandyController::Instance;
    drag(at("Candy"), {2.7f, -3.8f, 0});
    // A candy is used up when a guest gets it, not when it is picked up.
    EXPECT_EQ(candy.availableCandy, 5) << "let go over nothing";
    runSeconds(0.3);
    drag(at("Candy"), guest.object().position());
    EXPECT_EQ(candy.availableCandy, 4);
    EXPECT_GT(guest.patienceLeft(), 0.95f);
    EXPECT_NEAR(guest.patienceBarFG->localPosition().x, 0, 0.05f)
        << "the bar is whole again, and in its place";
    // Patience runs out even after the candy: it fills the bar once and does not stop it.
    runSeconds(34);
    EXPECT_FALSE(guest.waits()) << "out of patience";

    // More is sold once there is none left, and only for money that is there.
    candy.buy();
    // With some left, buying does nothing.
    EXPECT_EQ(candy.availableCandy, 4);
    candy.availableCandy = 0;
    // One short of the price of 100.
    game().totalMoneyMade = 99;
    candy.buy();
    EXPECT_EQ(candy.availableCandy, 0);
    game().totalMoneyMade = 100;
    candy.buy();
    // The second call finds 5 in stock and no money, so neither the stock nor the total changes.
    candy.buy();
    EXPECT_EQ(candy.availableCandy, 5);
    EXPECT_EQ(game().totalMoneyMade, 0);
}

TEST_F(Restaurant, CoffeeIsMadeFirst) {
    open("RestaurantKitGame");
    const Ref<RK_SideRequestMover>& cup = RK_CoffeeMakerController::Instance->cup;
    drag(at("SideRequest4"), at("CoffeeMaker"));
    ASSERT_TRUE(cup);
    runSeconds(1);
    // Another cup is dragged in while the first is being made, and must not take its place. After
    // 3.5 more seconds the first is nearly done; 0.6 later it is ready, while a cup begun here
    // would have had just 4.1 seconds.
    drag(at("SideRequest4"), at("CoffeeMaker"));
    runSeconds(3.5);
    EXPECT_FALSE(cup->isProcessed);
    runSeconds(0.6);
    EXPECT_TRUE(cup->isProcessed);
    // Let go over nothing, like the plate and the patty.
    drag(at("CoffeeMaker"), {0, 3, 0});
    EXPECT_TRUE(cup) << "it goes back into the machine";

    const RK_CustomerController& guest = seat(11, 4);
    // Gives the guest time to reach the seat; only then is the bubble where the cup should be let
    // go.
    runSeconds(4);
    drag(at("CoffeeMaker"), guest.requestBubble->position());
    EXPECT_FALSE(cup);
    // The order for the cup is met, so whatever is given next is wrong, and the guest leaves
    // without its product.
    EXPECT_EQ(guest.wantedSideRequest(), 0);
    drag(at("SideRequest1"), guest.requestBubble->position());
    EXPECT_TRUE(guest.isLeaving()) << "it ordered no juice";
}

// ---- The way a game goes

TEST_F(Restaurant, LevelsEndByGoalOrTime) {
    // In turn: a new level won, an old one won again, a level lost, and the last level won. Only
    // the first and the last move the stored progress on.
    const struct {
        int level, wonBefore;
        bool reached;  // the goal, when time is nearly over
        int wonAfter;
    } cases[] = {{3, 2, true, 3}, {1, 2, true, 2}, {3, 2, false, 2}, {24, 23, true, 24}};
    for (const auto& [level, wonBefore, reached, wonAfter] : cases) {
        LocalPrefs::SetInt("RK_userLevelAdvance", wonBefore);
        openLevel(level);
        const RK_CareerLevelSetup& setup = (*game().levels)[size_t(level - 1)];
        const int goal = setup.careerGoalBallance, time = setup.careerAvailableTime;
        // A hundredth of a second has passed, but the clock rounds up and still shows the full
        // time.
        EXPECT_EQ(textAt("Play/Page/Time"), formatText("{0:00} : {1:00}", time / 60, time % 60));
        // Stops 1.5 seconds before the end, since a level is over once less than one second is
        // left.
        runSeconds(time - 1.5);
        EXPECT_FALSE(game().stars);
        // The money is set directly. With the goal reached, the next frame ends the level with
        // more than 0 but less than 30 seconds left, which is one star. One below the goal, the
        // level runs on until time is up.
        game().totalMoneyMade = reached ? goal : goal - 1;
        // Long enough for the rest of the time and the pause before the end page, which is longer
        // after a loss.
        runSeconds(4);
        EXPECT_EQ(game().stars, reached ? 1 : 0);
        // The goal is reported whether the level was won or lost.
        EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(goal));
        EXPECT_EQ(LocalPrefs::GetInt("RK_userLevelAdvance"), wonAfter);
        EXPECT_TRUE(isShown("Over"));
        EXPECT_EQ(isShown("Over/Ways/ButtonNext"), reached);
    }
}

TEST_F(Restaurant, FreePlayGoesOnBeyondItsGoal) {
    open("RestaurantKitGame");
    game().totalMoneyMade = game().freeplayGoalBallance - 1;
    runSeconds(1);
    // One below the goal nothing has been reported yet.
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
    game().totalMoneyMade++;
    // The goal is reported again frame after frame, yet the value stays the same and the game does
    // not end.
    runSeconds(200);
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(game().freeplayGoalBallance));
    EXPECT_TRUE(game().running());
}

TEST_F(Restaurant, TheMapGoesOnWhereItEnded) {
    // Nine levels won: the map opens on its second page, where levels 9 and 10 are open.
    LocalPrefs::SetInt("RK_userLevelAdvance", 9);
    LocalPrefs::SetFloat("RK_Level-9", 100);
    open("RestaurantKit", 3, true);
    tapButton("开始");
    runSeconds(3);
    ASSERT_EQ(sceneName(), "RestaurantLevel");
    EXPECT_EQ(openTiles(), 2) << "of the second page";
    tapButton("10");
    // The map waits a quarter of a second after a tap before it loads the game.
    runSeconds(1);
    ASSERT_EQ(sceneName(), "RestaurantKitGame");
    EXPECT_EQ(LocalPrefs::GetInt("RK_careerLevelID"), 10);
    // storeLevel has written the products of level 10: two of them, the first being number 8.
    EXPECT_EQ(LocalPrefs::GetInt("RK_availableProducts"), 2);
    EXPECT_EQ(LocalPrefs::GetInt("RK_careerProduct_0"), 8);
}

}  // namespace
}  // namespace action::restaurant
