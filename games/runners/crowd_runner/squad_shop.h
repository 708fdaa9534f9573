#pragma once
// What the squad's coins buy, and the wheel that colours it.
#include "engine/base/json.h"
#include "engine/world/signal.h"
#include "games/kit/shop_page.h"

namespace runners::crowd_runner {

Purse coins();

// The skins; beside the ShopPage.
class CrowdShopManager : public Component {
public:
    struct Skin {
        std::string animal, name;
        std::optional<Color> color;  // none: the animal's own
        int price = 0;
        Picture picture;
        RECORD(animal, name, color, price, picture)
    };

    std::vector<Skin> skins;
    Signal<> onItemSelected;

    CoinShop shop() const;
    const Skin& chosen() const { return skins.at(shop().chosen()); }

    void open();
    void select(int skin);

    void created() override;
    FIELDS(skins, onItemSelected, open, select)
};

// Runners that are there from the start of every level, bought one by one.
namespace squad_upgrades {
constexpr int price = 100;
int squadLevel();
bool buy();  // false when there are too few coins
}  // namespace squad_upgrades

// Turns to one of eight colours.
class CrowdColorWheel : public Component {
public:
    std::vector<Color> colors;  // clockwise; the pointer shows the first one after a turn of 340 degrees
    Ref<Object> colorWheel;
    Signal<Color> OnColorSelected;

    void Turn();
    FIELDS(colors, colorWheel, Turn)

private:
    bool isTurning = false;
};

}  // namespace runners::crowd_runner
