#include "games/physics_drawing/line_driving/garage.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "games/kit/host_level.h"
#include "games/physics_drawing/line_driving/sounds.h"

namespace physics_drawing::line_driving {

namespace {
constexpr const char* difficultyKey = "LineDrivingDifficulty";
constexpr const char *wheelKey = "LD_SelectedIndex", *ownedWheelKey = "LD_Owned";
constexpr const char *paintKey = "LD_SelectedCarIndex", *ownedPaintKey = "LD_OwnedPaint";
constexpr const char* coinsKey = "LD_Coins";
constexpr const char *groundKey = "LD_environmentIndex", *roadKey = "LD_materialIndex";

// The first one is everybody's from the start.
std::vector<int> readOwned(const std::string& key, size_t count) {
    bool stored = LocalPrefs::HasKey(key + "0");
    std::vector<int> owned(count);
    for (size_t i = 0; i < count; i++) {
        if (!stored) LocalPrefs::SetInt(key + toText(int(i)), i == 0);
        owned[i] = LocalPrefs::GetInt(key + toText(int(i)));
    }
    return owned;
}

int around(int index, size_t count) { return (index + int(count)) % int(count); }
}  // namespace

void LD_WheelChanger::started() {
    _diff = GameStatic::GameTrainDifficulty;
    if (hostGivesLevel()) LeftTopLevelGroup->child(_diff).setOn(true);
    if (!CarBodyRenderer) return;
    wheelIndex = LocalPrefs::GetInt(wheelKey);
    carIndex = LocalPrefs::GetInt(paintKey);
    FrontWheelRenderer->picture = BackWheelRenderer->picture = wheelSprites.at(wheelIndex);
    CarBodyRenderer->picture = colors.at(carIndex);
}

void LD_WheelChanger::frame() {
    if (ToloCoinText) ToloCoinText->text = toText(totalCoins);
}

void LD_WheelChanger::OnPlayButtonOnClick() {
    if (hostGivesLevel()) StartGame(_diff);
    else PanelChoose->setOn(true);
}

void LD_WheelChanger::StartGame(int diff) {
    LocalPrefs::SetInt(difficultyKey, diff);
    LD_AudioManager::instance->Play("Button");
    loadScene("LineDrivingGame");
}

// ---- The shop

void LD_WheelChanger::OpenShopPanel() {
    Shop->setOn(true);
    totalCoins = LocalPrefs::GetInt(coinsKey);
    OwnedWheels = readOwned(ownedWheelKey, wheelsPrice.size());
    ownedPaint = readOwned(ownedPaintKey, paintPrice.size());
    wheelIndex = LocalPrefs::GetInt(wheelKey);
    carIndex = LocalPrefs::GetInt(paintKey);
    showCar();
    showPrice(Body->on());
}

void LD_WheelChanger::showCar() {
    FrontWheel->picture = BackWheel->picture = wheelSprites.at(wheelIndex);
    CarBody->picture = colors.at(carIndex);
}

void LD_WheelChanger::showPrice(bool paint) {
    int price = paint                     ? (ownedPaint[carIndex] ? 0 : paintPrice[carIndex])
                : OwnedWheels[wheelIndex] ? 0
                                          : wheelsPrice[wheelIndex];
    TextPrige->text = toText(price);
}

// The price belongs to what the open page sells.
void LD_WheelChanger::ToggleCar(Ref<Toggle> toggle) {
    Body->setOn(toggle->checked);
    Wheel->setOn(!toggle->checked);
    showPrice(toggle->checked);
}

void LD_WheelChanger::browseWheels(int by) {
    LD_AudioManager::instance->Play("Button");
    wheelIndex = around(wheelIndex + by, wheelSprites.size());
    showCar();
    showPrice(false);
}

void LD_WheelChanger::browsePaint(int by) {
    LD_AudioManager::instance->Play("Button");
    carIndex = around(carIndex + by, colors.size());
    showCar();
    showPrice(true);
}

void LD_WheelChanger::ConfirmCar(Ref<Toggle> toggle) {
    if (toggle->checked) ConfirmPaintButton();
    else ConfirmWheelButton();
}

void LD_WheelChanger::ConfirmWheelButton() {
    confirm(wheelIndex, OwnedWheels, wheelsPrice, ownedWheelKey, wheelKey);
}
void LD_WheelChanger::ConfirmPaintButton() {
    confirm(carIndex, ownedPaint, paintPrice, ownedPaintKey, paintKey);
}

void LD_WheelChanger::confirm(int index, std::vector<int>& owned, const std::vector<int>& prices,
                              const std::string& ownedKey, const std::string& selectedKey) {
    LD_AudioManager::instance->Play("Button");
    if (!owned[index]) {
        if (totalCoins < prices[index]) return;
        owned[index] = 1;
        totalCoins -= prices[index];
        LocalPrefs::SetInt(ownedKey + toText(index), 1);
        LocalPrefs::SetInt(coinsKey, totalCoins);
    }
    LocalPrefs::SetInt(selectedKey, index);
    TextPrige->text = "定制成功";
}

// ---- The landscape

void LD_EnvironmentManager::started() {
    if (newEnvironment) {
        spriteIndex = materialIndex = randomInt(0, int(grounds.size()));
        LocalPrefs::SetInt(groundKey, spriteIndex);
        LocalPrefs::SetInt(roadKey, materialIndex);
    } else if (LocalPrefs::HasKey(groundKey)) {
        spriteIndex = LocalPrefs::GetInt(groundKey);
        materialIndex = LocalPrefs::GetInt(roadKey);
    } else {
        return;
    }
    apply();
}

void LD_EnvironmentManager::apply() {
    auto dress = [&](auto& things, const std::vector<Picture>& looks) {
        if (things.size() != grounds.size()) return;
        for (auto& thing : things) thing->picture = looks.at(spriteIndex);
    };
    dress(grounds, groundSprites);
    dress(rocksUp, rockUpSprites);
    dress(rocksDown, rockDownSprites);
    const Picture& road = lineMaterials.at(materialIndex);
    if (line) line->get<Line>()->picture = road;
    if (startingLine) startingLine->picture = road;
}

}  // namespace physics_drawing::line_driving
