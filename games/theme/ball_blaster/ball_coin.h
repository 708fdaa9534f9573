#pragma once
// Coins, and what they buy.
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "games/theme/ball_blaster/ball_data.h"

namespace theme::ball_blaster {

// It is the child's as soon as it leaves its stone: nobody has to chase it under the other stones.
class Ball_Coin : public Component {
public:
    int _value = 5;
    Vec2 _thrownVelocity{0};

    void ThrowThisCoin();
    void credit();  // the first time only
    void OnPickedUp() { destroy(object()); }
    FIELDS(_value, _thrownVelocity)

private:
    bool credited = false;
};

// Shows the stored coins, and what a coin was worth that the cannon touched.
class Ball_CoinsCounter : public Component {
public:
    Ref<Text> CoinsText;
    Ref<WorldText> _pickedUpCoinTextTemplate;
    Vec3 _pickedCoinTextOffset{0};

    void started() override;
    void lateFrame() override;
    FIELDS(CoinsText, _pickedUpCoinTextTemplate, _pickedCoinTextOffset)

private:
    void OnCoinPickedUp(Ball_Coin& coin);

    int shown = -1;
};

// On the panel before the game. With a gamepad the left arrow buys fire rate and the right one power.
class Ball_UpgradeManager : public Component {
public:
    Ref<Text> _speedTab, _powerTab;  // levels
    Ref<Text> _speedT, _powerT;      // prices, each on its button
    float _increaseSpeedValue = 0.0005f;
    int _increasePowerValue = 1;
    Sound _upgradeClip;
    std::vector<Ref<Object>> padSigns;

    void UpgradeSpeedAbility();
    void UpgradePowerAbility();

    void started() override;
    void frame() override;
    FIELDS(_speedTab, _powerTab, _speedT, _powerT, _increaseSpeedValue, _increasePowerValue, _upgradeClip,
           padSigns, UpgradeSpeedAbility, UpgradePowerAbility)

private:
    Upgrade speed() const;
    Upgrade power() const;
    bool pay(Upgrade upgrade, Text& level) const;
    void UpdateSpeedText() const;
    void UpdatePowerText() const;
};

}  // namespace theme::ball_blaster
