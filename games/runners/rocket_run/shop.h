#pragma once
// The shop: a card for each rocket. A tap buys it, and chooses it.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "games/kit/coin_shop.h"
#include "games/runners/rocket_run/rocket.h"

namespace runners::rocket_run {

CoinShop rocketShop(int rockets);

class RR_SelectRocketButton : public Component {
public:
    Ref<Object> frame;       // around the chosen one
    Ref<Image> img;          // of the rocket
    Ref<Object> lockObject;  // the price, until it is bought

    void RefreshButton(CoinShop::Offer offer);
    FIELDS(frame, img, lockObject)
};

class RR_ThemeManager : public Component {
public:
    Ref<RR_Player> player;
    Ref<Object> cards;
    Ref<RR_SelectRocketButton> card;  // template
    Sound boughtSound, noMoney;

    void started() override;
    FIELDS(player, cards, card, boughtSound, noMoney)

private:
    void ThemeClicked(int id);
    void refresh();
    CoinShop shop() const { return rocketShop(int(player->playerSprites.size())); }
};

}  // namespace runners::rocket_run
