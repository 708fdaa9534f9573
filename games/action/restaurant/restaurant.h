#pragma once
// Hungry animals come to a roof terrace. The child stacks what they want on a plate, carries it to them, and
// is paid: in free play for as long as it likes, in a level until a goal is reached or the time is over.
#include "engine/ui/text.h"
#include "engine/world/content.h"
#include "games/action/restaurant/carried.h"
#include "games/action/restaurant/levels.h"
#include "games/kit/kit_game.h"

namespace action::restaurant {

class RK_CustomerController;

class RK_MainGameController : public KitGame {
public:
    static inline Ref<RK_MainGameController> Instance;

    int freeplayGoalBallance = 1200;
    std::vector<Ref<Object>> customers;  // templates
    std::vector<Vec3> seatPositions;
    Data<std::vector<RK_ProductManager>> availableProducts;
    Data<std::vector<RK_CareerLevelSetup>> levels;
    std::vector<Ref<Object>> ingredientsArray, sideRequestsArray;  // templates, in the order of their numbers
    Ref<Object> money3dText;
    Ref<Object> places;      // the terrace at different times, a child for each
    std::vector<int> hours;  // those that follow each other in free play
    Ref<Text> missionText;
    Ref<Object> ButtonNext, again, againAfterWin;  // on the end page
    Sound timeEndSfx, winSfx;

    static constexpr int maxSlotState = 6;  // the most ingredients that the plate takes

    bool career = false;
    bool canUseCandy = true;
    int totalMoneyMade = 0;
    std::optional<int> stars;  // once a level is over; 0: lost

    int drawProduct() const;                                    // its place in availableProducts
    void earn(int money, const std::string& text, Vec3 place);  // or lose it; the text rises from there
    void freeSeat(int seat) { seatIsFree[size_t(seat)] = true; }

    void PauseNextLevel();

    void created() override;
    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, freeplayGoalBallance, customers, seatPositions, availableProducts, levels,
              ingredientsArray, sideRequestsArray, money3dText, places, hours, missionText, ButtonNext, again,
              againAfterWin, timeEndSfx, winSfx, PauseNextLevel)

private:
    void ManageClock();
    void CheckGameWinState();
    void CreateCustomer();
    void SaveCareerProgress() const;
    void showMoney() const;
    Routine passHours();

    std::vector<int> products;  // that may be ordered, as places in availableProducts
    std::vector<bool> seatIsFree;
    int careerLevel = 0, availableTime = 0, requiredBalance = 0;
    float untilNextCustomer = 0;
};

inline RK_MainGameController& game() { return *RK_MainGameController::Instance; }

}  // namespace action::restaurant
