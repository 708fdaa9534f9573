#pragma once
// The page of a CoinShop, from the template ui/shop: a card for each ware, and under the one in the middle a
// button that buys or chooses it.
//
//     page->show(shop, {{bunny, "小兔"}, {fox, "狐狸"}});
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/parts/carousel.h"
#include "games/kit/coin_shop.h"

class ShopPage : public Component {
public:
    struct Look {
        Picture picture;
        std::string name;
    };

    Ref<Carousel> carousel;
    Ref<Object> cards, card;  // where they go, the template
    Ref<Text> coins;
    Ref<Object> buyButton, tooDearSign, chooseButton;
    // What the cards say. Without a text, what is owned says nothing, and the chosen one bears a tick.
    std::string priceText = "{0}", ownedText, chosenText;
    Sound boughtSound, tooDearSound;
    bool staysOpen = false;       // after a choice, so what is chosen isn't offered again
    Signal<int> onBuy, onChoose;  // the ware's number

    void show(CoinShop shop, std::vector<Look> looks, int first = 0);
    int ware() const { return carousel->chosen; }  // in the middle

    // What the buttons do.
    void buy();
    void choose();

    void lateFrame() override;
    FIELDS(carousel, cards, card, coins, buyButton, tooDearSign, chooseButton, priceText, ownedText,
           chosenText, boughtSound, tooDearSound, staysOpen, onBuy, onChoose, buy, choose)

private:
    CoinShop shop;
};

// One ware on that page.
class ShopCard : public Component {
public:
    Ref<Image> picture;
    Ref<Text> name, price, state;
    Ref<Object> chosenSign;

    FIELDS(picture, name, price, state, chosenSign)
};
