#include "games/shooting/jet_fire/menu.h"

namespace shooting::jet_fire {

namespace {
constexpr int prices[] = {0, 550, 650, 750, 850, 950, 1050, 1150};

CoinShop characterShop() {
    CoinShop shop{
        .purse = Purse::withDecimals("JetFireCoin"), .chosenKey = "JetFireCharacterSelect", .firstNumber = 1};
    for (int price : prices)
        shop.wares.push_back({"JetFireCharState" + std::to_string(shop.wares.size() + 1), price});
    return shop;
}
}  // namespace

void JetFireMenuScript::PlayGameBtn_Onclick() {
    if (load) return;
    playSection->setOn(false);
    loading->setOn(true);
    load = loadSceneGently("JetFirePlay");
}

void JetFireMenuScript::frame() {
    if (load) loadingProgress->set(load->progress());
}

void JetFireMenuScript::ShopBtn_Onclick() {
    playSection->setOn(false);
    shopSection->setOn(true);
    std::vector<ShopPage::Look> looks;
    for (size_t i = 0; i < characters.size(); i++) looks.push_back({characters[i], names.at(i)});
    shopSection->get<ShopPage>()->show(characterShop(), looks, characterShop().chosen());
}

void JetFireMenuScript::MenuBtn_Onclick() {
    shopSection->setOn(false);
    playSection->setOn(true);
    chosen->picture = characters.at(characterShop().chosen());
}

}  // namespace shooting::jet_fire
