#include "games/runners/crowd_runner/squad_shop.h"

#include "core/state/local_prefs.h"
#include "engine/base/random.h"
#include "engine/ui/parts/page.h"
#include "engine/world/tween.h"

namespace runners::crowd_runner {

namespace {
constexpr const char *coinsKey = "RavuzerAdozCOINS", *skinKey = "LastSkin", *upgradesKey = "SquadLevel";
const std::string unlockedKey = "RavuzerAdozITEMUNLOCKED";

constexpr float wheelTurns = 1780, sector = 45, turnTime = 2;
}  // namespace

Purse coins() { return Purse(coinsKey); }

CoinShop CrowdShopManager::shop() const {
    std::vector<int> prices;
    for (const Skin& skin : skins) prices.push_back(skin.price);
    return {coins(), skinKey, numberedWares(unlockedKey, prices)};
}

void CrowdShopManager::created() { LocalPrefs::SetInt(unlockedKey + "0", 1); }

void CrowdShopManager::open() {
    std::vector<ShopPage::Look> looks;
    for (const Skin& skin : skins) looks.push_back({skin.picture, skin.name});
    get<Page>()->open();
    get<ShopPage>()->show(shop(), looks, shop().chosen());
}

void CrowdShopManager::select(int skin) {
    if (shop().choose(skin)) onItemSelected();
}

int squad_upgrades::squadLevel() { return std::max(LocalPrefs::GetInt(upgradesKey), 0); }

bool squad_upgrades::buy() {
    if (!coins().spend(price)) return false;
    LocalPrefs::SetInt(upgradesKey, squadLevel() + 1);
    return true;
}

void CrowdColorWheel::Turn() {
    if (std::exchange(isTurning, true)) return;
    colorWheel->setLocalAngles(Vec3(0));
    const int drawn = randomInt(0, int(colors.size()));
    turnBy(*colorWheel, {0, 0, sector * float(drawn) + wheelTurns}, turnTime)
        .ease(Ease::OutCubic)
        .then(*this, [this, drawn] {
            isTurning = false;
            OnColorSelected(colors.at(drawn));
        });
}

}  // namespace runners::crowd_runner
