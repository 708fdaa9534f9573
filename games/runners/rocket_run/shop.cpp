/*
 * Sells rockets from a row of cards and puts the chosen one on the player. Each card is copied
 * from a template into `cards`, and its index serves as ware number, sprite number and the id that
 * ThemeClicked() gets, so `cards` has to start without other children. The shop is built anew for
 * each use and nothing of it is held here between calls.
 */
#include "games/runners/rocket_run/shop.h"

#include "core/state/local_prefs.h"
#include "engine/ui/button.h"
#include "engine/world/tween.h"
#include "games/runners/rocket_run/coins.h"

namespace runners::rocket_run {

namespace {
constexpr int rocketUnlockPrice = 80;
constexpr Color locked(0.45f, 0.45f, 0.45f);
}  // namespace

CoinShop rocketShop(int rockets) {
    std::vector<int> prices(size_t(rockets), rocketUnlockPrice);
    // The first rocket is free. front() needs an element, so there must be at least one rocket.
    prices.front() = 0;
    return {coinPurse(), "RR_SelectedRocket", numberedWares("Rocket", prices)};
}

void RR_ThemeManager::started() {
    const CoinShop rockets = shop();
    for (int i = 0; i < int(rockets.wares.size()); i++) {
        const std::string& key = rockets.wares[size_t(i)].key;
        // The first rocket counts as bought at every start. The others get 0 only while they have
        // no key, so earlier purchases survive.
        if (i == 0 || !LocalPrefs::HasKey(key)) LocalPrefs::SetInt(key, i == 0);
        Ref<RR_SelectRocketButton> one = copy(card, cards);
        one->img->picture = player->playerSprites[size_t(i)];
        one->get<Button>()->onClick.add(*this, [this, i] { ThemeClicked(i); });
    }
    player->ChangeRocket(rockets.chosen());
    refresh();
}

void RR_ThemeManager::refresh() {
    const CoinShop rockets = shop();
    for (int i = 0; i < cards->childCount(); i++)
        cards->child(i).get<RR_SelectRocketButton>()->RefreshButton(rockets.offer(i));
}

void RR_ThemeManager::ThemeClicked(int id) {
    const CoinShop rockets = shop();
    if (rockets.offer(id) == CoinShop::Offer::chosen) return;
    Object& button = cards->child(id);
    if (!rockets.buy(id)) {
        playOnce(noMoney);
        // While one shake runs, further taps don't start another.
        if (!hasTweens(button)) shake(button, 0.3f, {12, 0, 0}).unscaled();
        return;
    }
    playOnce(boughtSound);
    rockets.choose(id);
    player->ChangeRocket(id);
    refresh();
}

void RR_SelectRocketButton::RefreshButton(CoinShop::Offer offer) {
    const bool owned = offer == CoinShop::Offer::owned || offer == CoinShop::Offer::chosen;
    frame->setOn(offer == CoinShop::Offer::chosen);
    lockObject->setOn(!owned);
    img->color = owned ? Color::white : locked;
}

}  // namespace runners::rocket_run
