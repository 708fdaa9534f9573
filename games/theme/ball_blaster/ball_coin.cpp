#include "games/theme/ball_blaster/ball_coin.h"

#include "core/tools/input_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/physics/body.h"
#include "games/kit/played_with.h"
#include "games/theme/ball_blaster/ball_blaster.h"
#include "games/theme/ball_blaster/ball_player.h"

namespace theme::ball_blaster {

namespace {
constexpr float coinScale = 0.58f, coinSeconds = 2, fadeSeconds = 0.4f;
constexpr float boughtHop = 0.3f, hopSeconds = 0.35f;

Ball_Data data() { return Ball_GameManager::Instance->data(); }

void show(Upgrade upgrade, Text& level, Text& price) {
    level.text = upgrade.atMost() ? "等级：Max" : formatText("等级：{0}", upgrade.shownLevel());
    price.text = upgrade.atMost() ? "无法升级\n等级最大" : std::to_string(upgrade.price());
    price.object().getAbove<Button>()->usable = !upgrade.atMost();
}
}  // namespace

// ---- Coins

void Ball_Coin::ThrowThisCoin() {
    object().setParent({});
    object().setLocalScale(coinScale);
    object().setOn(true);
    credit();
    get<Sprite>()->picture = pick(Ball_GameManager::Instance->CoinSprites);
    get<Body>()->velocity = _thrownVelocity;
    scaleTo(object(), 0.0f, fadeSeconds).delay(coinSeconds - fadeSeconds).thenDestroy();
}

void Ball_Coin::credit() {
    if (!std::exchange(credited, true)) data().coins().add(_value);
}

void Ball_CoinsCounter::started() {
    Ball_GameManager::Instance->Player->CointPickedUpEvent.add(
        *this, [this](Ball_Coin& coin) { OnCoinPickedUp(coin); });
}

void Ball_CoinsCounter::lateFrame() {
    const int coins = data().coins().amount();
    if (std::exchange(shown, coins) != coins) CoinsText->text = UtilityTool::StringUtility::ToKMB(coins);
}

void Ball_CoinsCounter::OnCoinPickedUp(Ball_Coin& coin) {
    coin.credit();
    Ref<WorldText> label = copy(_pickedUpCoinTextTemplate, coin.object().position() + _pickedCoinTextOffset);
    label->text = std::to_string(coin._value);
    moveBy(label->object(), _pickedCoinTextOffset, coinSeconds).thenDestroy();
}

// ---- Upgrades

Upgrade Ball_UpgradeManager::speed() const {
    return speedUpgrade(data().GetShootSpeed(), _increaseSpeedValue);
}
Upgrade Ball_UpgradeManager::power() const {
    return powerUpgrade(data().GetShootPower(), _increasePowerValue);
}

bool Ball_UpgradeManager::pay(Upgrade upgrade, Text& level) const {
    if (upgrade.atMost() || !data().coins().spend(upgrade.price())) return false;
    playOnce(_upgradeClip);
    punchScale(level.object(), Vec3(boughtHop), hopSeconds);
    return true;
}

void Ball_UpgradeManager::UpgradeSpeedAbility() {
    if (!pay(speed(), *_speedTab)) return;
    data().SetShootSpeed(data().GetShootSpeed() - _increaseSpeedValue);
    UpdateSpeedText();
}

void Ball_UpgradeManager::UpgradePowerAbility() {
    if (!pay(power(), *_powerTab)) return;
    data().SetShootPower(data().GetShootPower() + _increasePowerValue);
    UpdatePowerText();
}

void Ball_UpgradeManager::UpdateSpeedText() const { show(speed(), *_speedTab, *_speedT); }
void Ball_UpgradeManager::UpdatePowerText() const { show(power(), *_powerTab, *_powerT); }

void Ball_UpgradeManager::started() {
    UpdateSpeedText();
    UpdatePowerText();
}

void Ball_UpgradeManager::frame() {
    for (auto& sign : padSigns) sign->setOn(withPad());
    if (!withPad()) return;
    if (InputTool::LeftArrowDown()) UpgradeSpeedAbility();
    else if (InputTool::RightArrowDown()) UpgradePowerAbility();
}

}  // namespace theme::ball_blaster
