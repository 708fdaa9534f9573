/*
 * Runs one game in the restaurant. created reads the mode and, for a career level, the numbers
 * that the map has stored; begin shows the goal; then frame moves the clock, sends in guests,
 * passes touches on to things in the kitchen and checks for the end. Money comes in through earn,
 * which other objects reach by way of Instance, and CheckGameWinState compares the total with the
 * goal. Free play has no end of its own here, while a level ends by goal or time.
 */
#include "games/action/restaurant/restaurant.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/base/random.h"
#include "engine/device/input.h"
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/ui/parts/stars.h"
#include "engine/ui/pointer_events.h"
#include "games/action/restaurant/customers.h"
#include "games/action/restaurant/kitchen.h"
#include "games/action/restaurant/side_items.h"
#include "games/kit/game_shell.h"
#include "games/kit/holds.h"

namespace action::restaurant {

namespace {
constexpr float firstCustomerAfter = 2, delay = 11;  // seconds
constexpr Vec3 entrance{-11, 0.8f, 0.2f};
constexpr float winAfter = 1.3f, loseAfter = 2;  // seconds: the last guest is seen to be happy
constexpr float hour = 70, dawn = 5;             // seconds
constexpr float textsWithin = 6.2f;              // so that none is cut off at the side
constexpr Color lossColor = Color::hex(0x5C6E96);

// Without the map, or with a damaged save, the level's own numbers hold.
int stored(const std::string& key, int otherwise) {
    const int value = LocalPrefs::GetInt(key);
    return value > 0 ? value : otherwise;
}

std::string moneyText(int money) { return formatText("￥{0}", money); }
}  // namespace

// ---- A game

void RK_MainGameController::created() {
    Instance = *this;
    // inHand is static and outlives the scene; something still held when the last game ended would
    // keep frame from passing on touches.
    Carried::inHand = nullptr;
    seatIsFree.assign(seatPositions.size(), true);
    untilNextCustomer = firstCustomerAfter;
    career = LocalPrefs::GetString("RK_gameMode") == "RK_CAREER";

    RK_CareerLevelSetup level;
    if (career) {
        // A missing or too large level number still gives a level that exists.
        careerLevel = std::clamp(LocalPrefs::GetInt("RK_careerLevelID"), 1, int(levels->size()));
        level = (*levels)[size_t(careerLevel - 1)];
        const int count =
            std::min(LocalPrefs::GetInt("RK_availableProducts"), int(availableProducts->size()));
        // The level's own products are dropped only if a stored list takes their place.
        if (count > 0) level.availableProducts.clear();
        for (int i = 0; i < count; i++)
            level.availableProducts.push_back(LocalPrefs::GetInt("RK_careerProduct_" + std::to_string(i)));
        requiredBalance = stored("RK_careerGoalBallance", level.careerGoalBallance);
        availableTime = stored("RK_careerAvailableTime", level.careerAvailableTime);
        canUseCandy = LocalPrefs::GetInt("RK_canUseCandy", level.canUseCandy) == 1;
    } else {
        for (size_t i = 1; i <= availableProducts->size(); i++) level.availableProducts.push_back(int(i));
        requiredBalance = freeplayGoalBallance;
        // Free play starts at a random hour, and the hours still follow each other in the same
        // order. The list must not be empty, as its front gives the first terrace.
        std::ranges::rotate(hours, hours.begin() + randomInt(0, int(hours.size())));
        level.place = hours.front();
    }
    // Numbers from 1 become places from 0: product 11 is kept as 10. A number out of range is
    // drawn to the nearest one that exists.
    for (const int product : level.availableProducts)
        products.push_back(std::clamp(product, 1, int(availableProducts->size())) - 1);
    showChild(*places, level.place);
}

void RK_MainGameController::begin(int) {
    missionText->text = moneyText(requiredBalance);
    if (!career) passHours();
    showMoney();
}

void RK_MainGameController::frame() {
    // A finger held on the interface skips the whole frame, the countdown to the next guest
    // included.
    const bool resting = input.pointer.held && overUi(input.pointer.position);
    if (!running() || resting) return;
    ManageClock();
    untilNextCustomer -= frameTime();
    // While all seats are taken the countdown runs on below zero, so a guest comes as soon as one
    // is free. CreateCustomer relies on this check, since it picks from the free seats.
    if (untilNextCustomer <= 0 && holds(seatIsFree, true)) CreateCustomer();
    if (!Carried::inHand)
        if (const Ref<Touchable> thing = touchedThing()) thing->touched();
    CheckGameWinState();
}

void RK_MainGameController::ManageClock() {
    const double time = career ? availableTime - sceneTime() : sceneTime();
    // Rounded up, so that 299.99 seconds still show as 05:00.
    const int shown = int(std::ceil(time));
    shell().time->text = formatText("{0:00} : {1:00}", shown / 60, shown % 60);
}

void RK_MainGameController::CheckGameWinState() {
    // Tested before the time, so a goal reached in the last frame still wins.
    const bool reached = totalMoneyMade >= requiredBalance;
    if (!career) {
        if (!reached) return;
        // What is reported is the goal, not the money made, in a lost level too.
        reportScore(requiredBalance);
        PlaySfx(*this, winSfx);  // again and again, but it ends in a long silence
    } else if (reached || availableTime - sceneTime() < 1) {
        reportScore(requiredBalance);
        if (reached) SaveCareerProgress();
        else playOnce(timeEndSfx);
        shell().overAfter = reached ? winAfter : loseAfter;
        end(totalMoneyMade, reached);
    }
}

void RK_MainGameController::SaveCareerProgress() const {
    const int won = LocalPrefs::GetInt("RK_userLevelAdvance");
    // Only a level beyond those won moves the map on: winning level 1 again after two wins leaves
    // 2.
    if (won < careerLevel) LocalPrefs::SetInt("RK_userLevelAdvance", won + 1);
    // The map works out the stars from this time, with the same starsFor as ended.
    LocalPrefs::SetFloat("RK_Level-" + std::to_string(careerLevel), float(sceneTime()));
}

void RK_MainGameController::ended(bool won) {
    shell().overBest->text = "目标：" + moneyText(requiredBalance);
    // 250 of 300 seconds used leaves 50, which is two stars.
    stars = won ? starsFor(float(availableTime - sceneTime())) : 0;
    shell().wonSign->get<Stars>()->set(*stars);
    ButtonNext->setOn(won);
    againAfterWin->setOn(won);
    again->setOn(!won);
}

void RK_MainGameController::PauseNextLevel() { loadScene("RestaurantLevel"); }

// The sky of the next hour comes over the last one.
Routine RK_MainGameController::passHours() {
    for (size_t now = 0;; now = (now + 1) % hours.size()) {
        co_await seconds(hour);
        const Ref<Object> last = places->child(hours[now]),
                          next = places->child(hours[(now + 1) % hours.size()]);
        const Ref<Sprite> sky = next->find("View")->get<Sprite>();
        next->setOn(true);
        // Drawn one step higher, the new sky covers the old one while it fades in. Its order is
        // put back afterwards, or it would climb with each round.
        const int order = std::exchange(sky->order, sky->order + 1);
        sky->color.a = 0;
        co_await change(*sky, sky->color, Color::white, dawn);
        sky->order = order;
        last->setOn(false);
    }
}

// ---- Customers

void RK_MainGameController::CreateCustomer() {
    std::vector<int> freeSeatIndex;
    for (size_t seat = 0; seat < seatIsFree.size(); seat++)
        if (seatIsFree[seat]) freeSeatIndex.push_back(int(seat));
    const int seat = pick(freeSeatIndex);
    // Taken at once, not when the guest arrives, so the next one cannot be sent to the same seat.
    // freeSeat gives it back.
    seatIsFree[size_t(seat)] = false;
    untilNextCustomer = delay;
    copy(pick(customers), entrance)
        ->get<RK_CustomerController>()
        ->goToSeat(seat, seatPositions[size_t(seat)].x);
}

int RK_MainGameController::drawProduct() const { return pick(products); }

// ---- Money

void RK_MainGameController::earn(int money, const std::string& text, Vec3 place) {
    // Once the game is over the total stays as it was judged.
    if (!running()) return;
    totalMoneyMade += money;
    showMoney();
    // Only the floating text is moved inwards; the sum is the same wherever it is earned.
    place.x = std::clamp(place.x, -textsWithin, textsWithin);
    WorldText& shown = *copy(money3dText, place)->get<WorldText>();
    shown.text = text;
    if (money <= 0) shown.outlineColor = lossColor;
}

void RK_MainGameController::showMoney() const { shell().score->text = moneyText(totalMoneyMade); }

}  // namespace action::restaurant
