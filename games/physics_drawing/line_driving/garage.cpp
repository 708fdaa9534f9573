/*
 * Runs the menu with its shop for wheels and paint, and dresses the landscape. What the player
 * looks at is held in wheelIndex and carIndex, while what is chosen and owned lives in the prefs
 * behind two CoinShops, built afresh for each use. Browsing changes the indexes alone, and confirm
 * makes a choice last. The landscape's look is kept in the prefs too, so that another scene can
 * show the same one.
 */
#include "games/physics_drawing/line_driving/garage.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "games/kit/host_level.h"
#include "games/physics_drawing/line_driving/sounds.h"

namespace physics_drawing::line_driving {

namespace {
constexpr const char* difficultyKey = "LineDrivingDifficulty";
// Saved choices are found by these names, so changing one would lose what players have stored
// under it.
constexpr const char *wheelKey = "LD_SelectedIndex", *ownedWheelKey = "LD_Owned";
constexpr const char *paintKey = "LD_SelectedCarIndex", *ownedPaintKey = "LD_OwnedPaint";
constexpr const char* coinsKey = "LD_Coins";
constexpr const char *groundKey = "LD_environmentIndex", *roadKey = "LD_materialIndex";
}  // namespace

Purse drivingPurse() { return Purse(coinsKey); }

CoinShop LD_WheelChanger::wheelShop() const {
    return {drivingPurse(), wheelKey, numberedWares(ownedWheelKey, wheelsPrice)};
}
CoinShop LD_WheelChanger::paintShop() const {
    return {drivingPurse(), paintKey, numberedWares(ownedPaintKey, paintPrice)};
}

void LD_WheelChanger::started() {
    _diff = GameStatic::GameTrainDifficulty;
    // The difficulty is used as a child's index here, so the group needs a child for each one the
    // host can give.
    if (hostGivesLevel()) LeftTopLevelGroup->child(_diff).setOn(true);
    // Without a car to dress, the shop's choices aren't read here.
    if (!CarBodyRenderer) return;
    wheelIndex = wheelShop().chosen();
    carIndex = paintShop().chosen();
    FrontWheelRenderer->picture = BackWheelRenderer->picture = wheelSprites.at(wheelIndex);
    CarBodyRenderer->picture = colors.at(carIndex);
}

void LD_WheelChanger::frame() {
    // Read anew in each frame, so a purchase shows without confirm having to update the text.
    if (ToloCoinText) ToloCoinText->text = toText(drivingPurse().amount());
}

void LD_WheelChanger::OnPlayButtonOnClick() {
    if (hostGivesLevel()) StartGame(_diff);
    else PanelChoose->setOn(true);
}

void LD_WheelChanger::StartGame(int diff) {
    // Handed on through the prefs, as loadScene is given nothing but the scene's name.
    LocalPrefs::SetInt(difficultyKey, diff);
    LD_AudioManager::instance->Play("Button");
    loadScene("LineDrivingGame");
}

// ---- The shop

void LD_WheelChanger::OpenShopPanel() {
    Shop->setOn(true);
    for (const CoinShop& shop : {wheelShop(), paintShop()})
        for (int i = 0; i < int(shop.wares.size()); i++) LocalPrefs::SetInt(shop.wares[i].key, shop.owns(i));
    // Goes back to the chosen wares, so anything browsed but not confirmed is forgotten when the
    // shop opens again.
    wheelIndex = wheelShop().chosen();
    carIndex = paintShop().chosen();
    showCar();
    showPrice(Body->on());
}

void LD_WheelChanger::showCar() {
    FrontWheel->picture = BackWheel->picture = wheelSprites.at(wheelIndex);
    CarBody->picture = colors.at(carIndex);
}

void LD_WheelChanger::showPrice(bool paint) {
    const CoinShop shop = paint ? paintShop() : wheelShop();
    const int ware = paint ? carIndex : wheelIndex;
    // Owned wares show 0, whatever they cost before.
    TextPrige->text = toText(shop.owns(ware) ? 0 : shop.wares[ware].price);
}

// The price belongs to what the open page sells.
void LD_WheelChanger::ToggleCar(Ref<Toggle> toggle) {
    // A checked toggle means the paint page, and exactly one of the two pages is on.
    Body->setOn(toggle->checked);
    Wheel->setOn(!toggle->checked);
    showPrice(toggle->checked);
}

void LD_WheelChanger::browseWheels(int by) {
    LD_AudioManager::instance->Play("Button");
    wheelIndex = wheelShop().beside(wheelIndex, by);
    showCar();
    showPrice(false);
}

void LD_WheelChanger::browsePaint(int by) {
    LD_AudioManager::instance->Play("Button");
    carIndex = paintShop().beside(carIndex, by);
    showCar();
    showPrice(true);
}

void LD_WheelChanger::ConfirmCar(Ref<Toggle> toggle) {
    if (toggle->checked) ConfirmPaintButton();
    else ConfirmWheelButton();
}

void LD_WheelChanger::ConfirmWheelButton() { confirm(wheelShop(), wheelIndex); }
void LD_WheelChanger::ConfirmPaintButton() { confirm(paintShop(), carIndex); }

void LD_WheelChanger::confirm(const CoinShop& shop, int ware) {
    LD_AudioManager::instance->Play("Button");
    // Buying comes first, and if it fails nothing is chosen and the price stays on show.
    if (shop.buy(ware) && shop.choose(ware)) TextPrige->text = "定制成功";
}

// ---- The landscape

void LD_EnvironmentManager::started() {
    // One drawn number serves both ground and road, and both are saved together, so finding the
    // ground's key is enough to read the two. With nothing drawn or saved, the component's own
    // values stand.
    if (newEnvironment) {
        spriteIndex = materialIndex = randomInt(0, int(grounds.size()));
        LocalPrefs::SetInt(groundKey, spriteIndex);
        LocalPrefs::SetInt(roadKey, materialIndex);
    } else if (LocalPrefs::HasKey(groundKey)) {
        spriteIndex = LocalPrefs::GetInt(groundKey);
        materialIndex = LocalPrefs::GetInt(roadKey);
    }
    apply();
}

void LD_EnvironmentManager::apply() {
    auto dress = [&](auto& things, const std::vector<Picture>& looks) {
        // One index picks from all the lists, so each needs a picture for every look; at throws
        // when one is too short.
        for (auto& thing : things) thing->picture = looks.at(spriteIndex);
    };
    dress(grounds, groundSprites);
    dress(rocksUp, rockUpSprites);
    dress(rocksDown, rockDownSprites);
    backdrop->picture = findPicture(backdrops.at(spriteIndex));
    const Picture& road = lineMaterials.at(materialIndex);
    if (line) line->get<Line>()->picture = road;
    if (startingLine) startingLine->picture = road;
}

}  // namespace physics_drawing::line_driving
