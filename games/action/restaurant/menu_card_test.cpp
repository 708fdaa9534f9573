/*
 * Checks which novelty each level gets from a made-up career, and that the map shows food just for
 * tiles that are open.
 */
#include "games/action/restaurant/menu_card.h"

#include "engine/ui/image.h"
#include "games/kit/game_test.h"

namespace action::restaurant {
namespace {

class RestaurantMenuCard : public GameTest {};

TEST_F(RestaurantMenuCard, EachLevelShowsWhatIsNew) {
    auto level = [](std::vector<int> products, int sides) {
        return RK_CareerLevelSetup{.availableProducts = std::move(products), .sideRequests = sides};
    };
    std::string shown;
    // The third level brings side request 1, which resets the last product to 0; that is why 2
    // counts as new again in the fourth, where 5 still beats it.
    for (const Novelty& one : noveltiesOf({level({1}, 0), level({1, 2}, 0), level({2}, 1), level({2, 5}, 1),
                                           level({3, 5}, 1), level({3}, 1), level({2, 3}, 2)}))
        shown += std::to_string(one.product) + "/" + std::to_string(one.sideRequest) + " ";
    EXPECT_EQ(shown, "1/0 2/0 0/1 5/0 3/0 3/0 0/2 ");
}

TEST_F(RestaurantMenuCard, FoodLiesOnOpenPlatesOnly) {
    // Nine levels won open ten; with eight on a page, levels 9 and 10 are the open ones on the
    // second.
    LocalPrefs::SetInt("RK_userLevelAdvance", 9);
    loadScene("RestaurantLevel");
    for (int frames = 0; frames < 3; frames++) runFrame(0.02, false);
    int open = 0;
    for (const Ref<Image>& one : findAll<Image>()) open += one->object().name == "Food";
    EXPECT_EQ(open, 2);
}

}  // namespace
}  // namespace action::restaurant
