#include "games/shooting/missile_dodge/upgrades.h"

namespace shooting::missile_dodge {

namespace {
// At the highest level there is nothing left to pay, and the price would be too large for a number.
int priceAt(const Upgrade& upgrade, int first) {
    return upgrade.level() < Upgrade::highest ? first << (upgrade.level() - 1) : 0;
}
}  // namespace

void E_M_UpgradeController::started() {
    coinToUpgradeShieldTime = priceAt(shieldTime, coinToUpgradeShieldTime);
    coinToUpgradeTurningSpeed = priceAt(turningSpeed, coinToUpgradeTurningSpeed);
}

void E_M_UpgradeController::frame() {
    totalCoinsTxt->text = std::to_string(skyduel().coins());
    show(shieldTime, coinToUpgradeShieldTime, *shieldTimeLevelTxt, *ST_UpgradePriceTxt, *ST_UpgradeBtn);
    show(turningSpeed, coinToUpgradeTurningSpeed, *turingSpeedLevelTxt, *TS_UpgradePriceTxt, *TS_UpgradeBtn);
}

void E_M_UpgradeController::show(const Upgrade& upgrade, int price, Text& level, Text& cost, Button& button) {
    const bool complete = upgrade.level() == Upgrade::highest;
    level.text = "等级: " + std::to_string(upgrade.level());
    cost.text = complete ? "满级" : std::to_string(price);
    button.object().find("Face/Picture")->setOn(!complete);
    button.usable = !complete && skyduel().purse().covers(price);
}

void E_M_UpgradeController::buy(const Upgrade& upgrade, int& price) {
    if (upgrade.level() == Upgrade::highest || !skyduel().purse().spend(price)) return;
    auto& sounds = *RunnerSounds::any;
    sounds.PlaySound(sounds.unlock);
    price += price / 2;
    upgrade.raise();
}

}  // namespace shooting::missile_dodge
