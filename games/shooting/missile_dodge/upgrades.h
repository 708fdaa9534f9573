#pragma once
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "games/shooting/missile_dodge/dodge_parts.h"

namespace shooting::missile_dodge {

// The page on which coins buy longer shields and faster turns.
class E_M_UpgradeController : public Component {
public:
    int coinToUpgradeShieldTime = 5, coinToUpgradeTurningSpeed = 5;  // from the first level to the second
    Ref<Text> totalCoinsTxt, shieldTimeLevelTxt, turingSpeedLevelTxt, ST_UpgradePriceTxt, TS_UpgradePriceTxt;
    Ref<Button> ST_UpgradeBtn, TS_UpgradeBtn;

    void UpgradeShieldTimeBtn() { buy(shieldTime, coinToUpgradeShieldTime); }
    void UpgradTuringSpeedBtn() { buy(turningSpeed, coinToUpgradeTurningSpeed); }

    void started() override;
    void frame() override;
    FIELDS(coinToUpgradeShieldTime, coinToUpgradeTurningSpeed, totalCoinsTxt, shieldTimeLevelTxt,
           turingSpeedLevelTxt, ST_UpgradePriceTxt, TS_UpgradePriceTxt, ST_UpgradeBtn, TS_UpgradeBtn,
           UpgradeShieldTimeBtn, UpgradTuringSpeedBtn)

private:
    void buy(const Upgrade& upgrade, int& price);
    void show(const Upgrade& upgrade, int price, Text& level, Text& cost, Button& button);
};

}  // namespace shooting::missile_dodge
