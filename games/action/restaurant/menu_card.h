#pragma once
// On the map each level that is open has on its plate what is new in it.
#include "engine/draw/camera.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/action/restaurant/levels.h"

namespace action::restaurant {

// New in a level: a drink or sweet, or else a product.
struct Novelty {
    int product = 0, sideRequest = 0;  // from 1; 0: none
};
std::vector<Novelty> noveltiesOf(const std::vector<RK_CareerLevelSetup>& levels);

// Lays the food of a page out before a camera of its own; each plate shows its part of that picture.
class MenuCard : public Component {
public:
    Data<std::vector<RK_CareerLevelSetup>> levels;
    Data<std::vector<RK_ProductManager>> products;
    std::vector<Ref<Object>> ingredients, sideRequests;
    Ref<LevelGrid> grid;
    Ref<Camera> camera;

    void created() override;
    void lateFrame() override;
    FIELDS(levels, products, ingredients, sideRequests, grid, camera)

private:
    std::vector<Ref<Object>> dishes;  // one for each level
};

}  // namespace action::restaurant
