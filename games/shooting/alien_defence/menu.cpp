/*
 * Runs the menu's boards and its shop, with the stored settings as the record of upgrades and
 * coins. Each card works out its lock, level and price afresh from there, so buying and resetting
 * write to storage and then call UpdateShop to redraw. The shop's methods share the chosen card,
 * which must be set before UpdateShop runs; chooseFirst sees to that.
 */
#include "games/shooting/alien_defence/menu.h"

#include <numeric>

#include "core/state/local_prefs.h"
#include "games/kit/purse.h"

namespace shooting::alien_defence {

namespace {
constexpr int wipedLevel = 100;           // stored as the next one, it begins everything anew
constexpr float unearned = 100 / 255.0f;  // opacity of a medal

Purse purse() { return Purse::withDecimals(AD_Constants::COIN); }
}  // namespace

// ---- A card

bool UpgradeCard::isLocked() const { return !unlockKey.empty() && LocalPrefs::GetInt(unlockKey) != 1; }
int UpgradeCard::level() const { return upgradeLevel(key.c_str()); }
// At the top level this stays at the last price instead of reading past the end of cost.
int UpgradeCard::price() const { return cost[size_t(std::min(level(), topUpgrade - 1))]; }
// At level 2 with costs of 100, 200 and 300 it is 300, the sum of the first two.
int UpgradeCard::spent() const { return std::accumulate(cost.begin(), cost.begin() + level(), 0); }

void UpgradeCard::show() const {
    icon->setOn(!isLocked());
    pic->setOn(isLocked());
    for (int i = 0; i < topUpgrade; i++) upgradeIcon[size_t(i)]->setOn(i < level());
    costTxt->text = toText(price());
}

// ---- The boards

void AD_Menu::started() {
    // Comes first, so that the medals and the shop below read the emptied settings.
    if (LocalPrefs::GetInt(AD_Constants::LEVEL, 1) == wipedLevel) ClearSaveGame();
    CheckMedals();
    const bool toShop = LocalPrefs::GetInt(AD_Constants::GO_TO_SHOP) != 0;
    // Used up at once, so that the next visit opens the main menu unless the flag is set again.
    if (toShop) LocalPrefs::SetInt(AD_Constants::GO_TO_SHOP, 0);
    chooseFirst();
    turnTo(toShop ? shop : mainMenu);
}

void AD_Menu::turnTo(const Ref<Object>& board) const {
    for (const Ref<Object>& one : {mainMenu, shop, medals, clearData}) one->setOn(one == board);
}

void AD_Menu::CheckMedals() const {
    for (size_t i = 0; i < medalsArray.size(); i++)
        medalsArray[i]->alpha = LocalPrefs::GetInt(AD_Constants::MEDALS[i]) == 1 ? 1 : unearned;
}

void AD_Menu::GoToShop() {
    if (LocalPrefs::GetFloat(AD_Constants::SCORE) == 0) return PlayGame();
    chooseFirst();
    turnTo(shop);
}

void AD_Menu::PlayGame() { loadScene(AD_Constants::GamePlay); }
void AD_Menu::BackToMenu() { turnTo(mainMenu); }
void AD_Menu::ShowClearDataBoard() { turnTo(clearData); }
void AD_Menu::CloseClearBoard() { turnTo(mainMenu); }
void AD_Menu::OpenMedalsBoard() { turnTo(medals); }
void AD_Menu::CloseMedalsBoard() { turnTo(mainMenu); }

void AD_Menu::ClearSaveGame() {
    using namespace AD_Constants;
    for (const char* key : {LEVEL, SCORE, COIN, GO_TO_SHOP, PLAYER_UPGRADE, HELPER_UPGRADE_UNLOCK,
                            HELPER_UPGRADE, MISSILE_UPGRADE_UNLOCK, MISSILE_UPGRADE, GRENADE_UPGRADE_UNLOCK,
                            GRENADE_UPGRADE, ENEMIES_DEAD, GRENADES_USED, MISSILES_USED, COINS_REACHED})
        LocalPrefs::DeleteKey(key);
    for (const char* key : MEDALS) LocalPrefs::DeleteKey(key);
    CheckMedals();
    CloseClearBoard();
}

// ---- The shop

void AD_Menu::UpdateShop() const {
    coinTxt->text = purse().text();
    for (const Ref<UpgradeCard>& card : cards) {
        card->show();
        card->border->setOn(card == chosen);
    }
    // At the top level there is no next entry in powers and signs, so both are left unread.
    const bool isOpen = chosen->level() < topUpgrade;
    buyButton->setOn(isOpen && purse().covers(chosen->price()));
    costTxt->text = isOpen ? toText(chosen->price()) : "-";
    nextPower->text = isOpen ? chosen->powers[size_t(chosen->level())] : "";
    nextSign->object().setOn(isOpen);
    if (isOpen) nextSign->picture = chosen->signs[size_t(chosen->level())];
}

// One that can be paid, if there is any.
void AD_Menu::chooseFirst() {
    auto affordable = [](const Ref<UpgradeCard>& card) {
        return !card->isLocked() && card->level() < topUpgrade && purse().covers(card->price());
    };
    const auto found = std::ranges::find_if(cards, affordable);
    // An earlier choice stays, even if it can't be paid now; if no card can be paid, the first one
    // serves, as UpdateShop needs one.
    if (!chosen) chosen = found != cards.end() ? *found : cards[0];
    UpdateShop();
}

void AD_Menu::UpgradeHighlight(Ref<Object> border) {
    const Ref<UpgradeCard> card = border->parent()->get<UpgradeCard>();
    if (card->isLocked()) return;
    chosen = card;
    UpdateShop();
}

void AD_Menu::Buy() {
    // The level is tested before spend is called, so a finished card costs no coins.
    if (chosen->level() == topUpgrade || !purse().spend(chosen->price())) return;
    LocalPrefs::SetInt(chosen->key, chosen->level() + 1);
    playOnce(buyAS);
    UpdateShop();
}

void AD_Menu::ResetAllUpgrade() {
    for (const Ref<UpgradeCard>& card : cards) {
        // Must come before the level is set to 0, as spent() reads it from storage. Unlocks are
        // kept.
        purse().add(card->spent());
        LocalPrefs::SetInt(card->key, 0);
    }
    UpdateShop();
}

}  // namespace shooting::alien_defence
