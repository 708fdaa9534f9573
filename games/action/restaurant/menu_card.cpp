/*
 * Works out what each career level brings that the one before it did not, lays that food out as
 * objects in a grid before a camera of its own, and gives each level tile the cut of the camera's
 * picture that belongs to its number. Pages share the same eight cells, so level 9 lies where
 * level 1 does. For that reason lateFrame turns on only the dishes whose tiles are below the grid
 * and open.
 */
#include "games/action/restaurant/menu_card.h"

#include "engine/ui/image.h"
#include "games/action/restaurant/carried.h"
#include "games/action/restaurant/product_image.h"

namespace action::restaurant {

namespace {
constexpr int columns = 4, rows = 2;
constexpr float cell = 2;  // units before the camera
constexpr Vec2 room{1.75f, 1.85f};
constexpr float sideScale = 1.15f;
constexpr int finished = 1;  // a full cup
}  // namespace

// A side request is new when its number is above the highest so far, and then it hides the level's
// products. A product is new when it differs from the one shown for the level before; the highest
// such number wins. Levels {1}, {1, 2} give 1, then 2.
std::vector<Novelty> noveltiesOf(const std::vector<RK_CareerLevelSetup>& levels) {
    std::vector<Novelty> all;
    int sidesBefore = 0, before = 0;
    for (const RK_CareerLevelSetup& level : levels) {
        Novelty novelty;
        if (level.sideRequests > sidesBefore) novelty.sideRequest = sidesBefore = level.sideRequests;
        for (const int product : level.availableProducts)
            if (!novelty.sideRequest && product != before)
                novelty.product = std::max(novelty.product, product);
        // Nothing new: the dish of the level before is shown again.
        if (!novelty.sideRequest && !novelty.product) novelty.product = before;
        before = novelty.product;
        all.push_back(novelty);
    }
    return all;
}

void MenuCard::created() {
    for (const char* part : {"Face/Stars", "Face/Number"}) {  // these lie above the food
        const Ref<Object> above = grid->tile->find(part);
        above->setParent(above->parent());
    }
    for (const Novelty& novelty : noveltiesOf(*levels)) {
        const int place = int(dishes.size()) % (columns * rows);
        const Ref<Object> dish = makeObject("Dish", object());
        // Centred on the origin: place 0 lies at (-3, 1), place 5 at (-1, -1).
        dish->setLocalPosition({(float(place % columns) - float(columns - 1) / 2) * cell,
                                (float(rows - 1) / 2 - float(place / columns)) * cell, 0});
        if (novelty.product) {
            makeProductImage(ingredients, (*products)[size_t(novelty.product - 1)].ingredientsIDs, dish,
                             room);
        } else {
            const Ref<Object> side = copy(sideRequests[size_t(novelty.sideRequest - 1)], dish);
            side->setLocalPosition({0, 0, 0});
            side->setLocalScale(sideScale);
            showStage(*side, finished);
        }
        dishes.push_back(dish);
    }
}

void MenuCard::lateFrame() {
    // Dishes of different pages share a cell, so all go off before those of open tiles come on.
    for (const Ref<Object>& dish : dishes) dish->setOn(false);
    for (const Ref<LevelTile>& tile : grid->object().getAllBelow<LevelTile>()) {
        const int level = std::atoi(tile->number->text.c_str()), place = (level - 1) % (columns * rows);
        // Text that is no number gives level 0 and is passed over here, before its negative place
        // is used.
        if (level < 1 || level > int(dishes.size())) continue;
        const bool open = tile->number->object().on();
        const Ref<Image> food = tile->object().find("Face/Food")->get<Image>();
        dishes[size_t(level - 1)]->setOn(open);
        food->object().setOn(open);
        food->picture = camera->picture();
        // Rows are counted from the bottom in the picture: level 6 has place 5, so its part starts
        // at (0.25, 0).
        food->part = {float(place % columns) / columns, float(rows - 1 - place / columns) / rows,
                      1.0f / columns, 1.0f / rows};
    }
}

}  // namespace action::restaurant
