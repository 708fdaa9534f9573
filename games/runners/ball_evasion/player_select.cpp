/*
 * Builds the ball shop of a scene from playerInfos and shows it on the page. shop() makes a new
 * CoinShop at each call; what lasts is stored in LocalPrefs under keys that hold the scene's name.
 */
#include "games/runners/ball_evasion/player_select.h"

#include "core/state/local_prefs.h"
#include "engine/base/text.h"
#include "engine/ui/parts/page.h"
#include "games/kit/holds.h"
#include "games/kit/score.h"

namespace runners::ball_evasion {

namespace {
// "0;2;5": the numbers of the unlocked ones, in the order in which they were bought.
Bought unlockedNumbers(const std::string& key, const std::vector<Ware>& wares) {
    std::string free;
    for (int i = 0; i < int(wares.size()); i++)
        if (wares[i].price == 0) free += (i == 0 ? "" : ";") + toText(i);
    // The free balls are stored just when nothing is there yet, so later purchases aren't
    // overwritten.
    if (LocalPrefs::GetString(key).empty()) LocalPrefs::SetString(key, free);
    // Both functions outlive this call, so they copy the key, and they read the stored text afresh
    // each time. A ball is saved by its index, so reordering playerInfos would change what players
    // own.
    return {[=](int ware) { return holds(split(LocalPrefs::GetString(key), ";"), toText(ware)); },
            [=](int ware) { LocalPrefs::SetString(key, LocalPrefs::GetString(key) + ";" + toText(ware)); }};
}
}  // namespace

CoinShop BallEvasionPlayerSelectUI::shop() const {
    std::vector<Ware> wares;
    for (const PlayerInfo& info : playerInfos) wares.push_back({"", info.unlockAmount});
    return {Purse::withDecimals(sceneKey("{0}DropsCollected")), sceneKey("{0}CurrentPlayerIndex"), wares,
            unlockedNumbers(sceneKey("{0}UnlockedPlayerInfos"), wares)};
}

void BallEvasionPlayerSelectUI::open() {
    std::vector<ShopPage::Look> looks;
    for (const PlayerInfo& info : playerInfos) looks.push_back({info.buyIcon, info.name});
    get<Page>()->open();
    get<ShopPage>()->show(shop(), looks, shop().chosen());
}

}  // namespace runners::ball_evasion
