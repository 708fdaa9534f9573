#pragma once
// The characters that a game's points buy, all at one price; on the template simultaneous/shop.
#include "engine/base/json.h"
#include "games/kit/shop_page.h"

namespace vision {

class CharacterShop : public Component {
public:
    struct Player {
        std::string Name;
        std::vector<Picture> Sprite;  // its poses; the shop shows the first
        RECORD(Name, Sprite)
    };

    std::vector<Player> Players;  // the first one is everybody's
    std::string coinsKey, ownedKey, chosenKey;
    bool opensOnChosen = false;  // else where it was left

    const Player& inPlay() const { return Players.at(shop().chosen()); }
    void earn(int coins) const { shop().purse.add(coins); }
    void ButtonShop();

    FIELDS(Players, coinsKey, ownedKey, chosenKey, opensOnChosen, ButtonShop)

private:
    CoinShop shop() const;
};

}  // namespace vision
