/*
 * Shows a CoinShop as cards on a carousel. show makes a card for each ware in the same order, so a
 * ware's number is also its card's place among the children. buy and choose change the shop and
 * send signals; prices, states and buttons follow in lateFrame, which reads the shop anew.
 */
#include "games/kit/shop_page.h"

#include "engine/base/format.h"
#include "engine/draw/miniature.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/parts/takes_input.h"
#include "engine/world/tween.h"

using Offer = CoinShop::Offer;

void ShopPage::show(CoinShop shown, std::vector<Look> looks, int first) {
    shop = std::move(shown);
    fillList(*cards, card, int(shop.wares.size()), [&](Object& one, int i) {
        ShopCard& parts = *one.get<ShopCard>();
        // There must be a look for each ware: at throws if one is lacking, before the plain index
        // below is reached.
        parts.picture->picture = miniature(looks.at(i).picture, parts.picture->object().rectangle()->size());
        parts.name->text = looks[i].name;
        parts.price->text = formatText(priceText, shop.wares[i].price);
    });
    carousel->set(first);
    lateFrame();
}

void ShopPage::buy() {
    if (shop.wares.empty() || shop.owns(ware())) return;
    if (!shop.buy(ware())) {
        playOnce(tooDearSound);
        // Further taps during a shake start no second one on top.
        if (!hasTweens(coins->object())) shake(coins->object(), 0.3f, {12, 0, 0}).unscaled();
        return;
    }
    ignoreSecondTap();  // another button has taken the place of this one
    playOnce(boughtSound);
    punchScale(cards->child(ware()).get<ShopCard>()->picture->object(), Vec3(0.25f), 0.5f).unscaled();
    onBuy(ware());
}

void ShopPage::choose() {
    if (!shop.wares.empty() && shop.choose(ware())) onChoose(ware());
}

void ShopPage::lateFrame() {
    if (shop.wares.empty()) return;
    coins->text = shop.purse.text();
    for (int i = 0; i < int(shop.wares.size()); i++) {
        ShopCard& parts = *cards->child(i).get<ShopCard>();
        const Offer offer = shop.offer(i);
        parts.price->object().setOn(!shop.owns(i));
        parts.state->text = offer == Offer::chosen ? chosenText : offer == Offer::owned ? ownedText : "";
        parts.chosenSign->setOn(offer == Offer::chosen && chosenText.empty());
    }
    Offer offer = shop.offer(ware());
    tooDearSign->setOn(offer == Offer::tooDear);
    buyButton->setOn(offer == Offer::affordable);
    // If the page doesn't stay open, the chosen ware can be chosen again, so the player can go on
    // with it.
    chooseButton->setOn(offer == Offer::owned || (offer == Offer::chosen && !staysOpen));
}
