#pragma once
#include "games/kit/shop_page.h"
#include "games/road_runners/blocky_snake/pieces.h"

namespace road_runners::blocky_snake {

const B_S_EnvironmentPack& chosenEnvironment(const std::vector<Ref<B_S_EnvironmentPack>>& packs);
Ref<Object> showAround(const B_S_EnvironmentPack& pack);  // with its sky

// The world behind the home page: a stretch of the chosen place at each child of its object.
class B_S_HomeManager : public Component {
public:
    std::vector<Ref<B_S_EnvironmentPack>> environmentPacks;
    Ref<Object> snake;

    void started() override;
    FIELDS(environmentPacks, snake)
};

// Where to play; some places cost coins.
class B_S_EnvironmentViewController : public Component {
public:
    std::vector<Ref<B_S_EnvironmentPack>> environmentPacks;
    Ref<ShopPage> page;
    Sound tick;  // when another place stands in the middle

    void SelectBtn(int place);

    void created() override;
    void enabled() override;
    FIELDS(environmentPacks, page, tick, SelectBtn)

private:
    Vec2 listPlace{0};
};

}  // namespace road_runners::blocky_snake
