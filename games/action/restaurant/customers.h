#pragma once
// A hungry animal walks in, sits down, shows what it wants and waits. Served in time it pays and goes.
#include "games/action/restaurant/restaurant.h"
#include "games/kit/figure.h"

namespace action::restaurant {

class RK_CustomerController : public Component {
public:
    float customerPatience = 30;  // 1.2 of it are gone in a second
    int customerNeeds = 0;        // its place in the list of products; 0: any of the level
    float speed = 3;
    Ref<Figure> figure;
    Ref<Object> customerMoods;  // a child for each: calm, impatient, served, wrong order
    Ref<Object> requestBubble, positionDummy;
    Ref<Object> patienceBarBG, patienceBarFG;
    Sound orderIsOkSfx, orderIsNotOkSfx, receivedSomethingGoodSfx;

    // Ingredients that are still to be served, the lowest first, and the side item: from 1, 0 for none.
    std::vector<int> wantedProduct() const;
    int wantedSideRequest() const;
    bool orderedSideRequest() const { return customerSideReq >= 0; }
    bool waits() const { return state == State::waiting; }
    bool isLeaving() const { return state >= State::leaving; }
    float patienceLeft() const { return std::max(currentCustomerPatience / customerPatience, 0.0f); }

    void goToSeat(int seat, float x);
    void receiveOrder(const std::vector<int>& order);
    void ReceiveSideRequest(int number);
    void ReceiveCandy();

    void created() override;
    void frame() override;
    FIELDS(customerPatience, customerNeeds, speed, figure, customerMoods, requestBubble, positionDummy,
           patienceBarBG, patienceBarFG, orderIsOkSfx, orderIsNotOkSfx, receivedSomethingGoodSfx)

private:
    enum class State { coming, waiting, leaving, walkingOut };
    enum Mood { calm, impatient, served, wrongOrder };

    void composeOrder();
    void showOrder();
    void showRestOfOrder() const;
    void setOut();
    void walk();
    void sitDown();
    void losePatience();
    void showMood(Mood mood);
    void OrderIsIncorrect();
    void SettleWhenServed();
    void Settle();
    Routine Leave();
    Routine Animate(Ref<Object> thing, float in, float out);

    State state = State::coming;
    int mySeat = 0;
    float destination = 0;
    float currentCustomerPatience = 0;
    double creationTime = 0;
    float startingHeight = 0, timeVariance = 0;
    int customerSideReq = -1;
    bool mainOrderIsFulfilled = false, sideRequestIsFulfilled = false;
    Ref<Object> productImage, sideReq;
};

// Who takes what is carried at this place: of those within reach who wait the nearest, else of the others.
enum class Reach { plate, sideRequest, candy };
Ref<RK_CustomerController> customerAt(const Object& carried, Reach reach);

}  // namespace action::restaurant
