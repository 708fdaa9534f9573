/*
 * Runs the shop on the start page and keeps the score, the coins and the sky during play. The shop
 * is built anew for each call around its stored keys, so only the skin being looked at is held
 * here. Once begin() turns the world on, rows and pieces report back through passed(), AddScore(),
 * AddCoin(), caught() and GameOver().
 */
#include "games/jump/space_adventure/space_adventure.h"

#include "engine/world/tween.h"
#include "games/kit/game_shell.h"

namespace jump::space_adventure {

namespace {
constexpr int coinsAtFirst = 10;
constexpr int sparkCount = 12, splashCount = 24;
constexpr int rowsPerSky = 12;
constexpr float skyTime = 4;
constexpr float crashTurn = 35, crashTime = 0.5f;
constexpr float popFrom = 0.8f, popTime = 0.25f;
}  // namespace

// ---- The shop

CoinShop SpaceAdventureUICanvas::shop() const {
    std::vector<int> prices;
    for (const Skin& skin : SkinList) prices.push_back(skin.Price);
    return {Purse("SpaceAdventureCoin", coinsAtFirst), "SpaceAdventureIndex",
            numberedWares("SpaceAdventureSkinUnLock", prices)};
}

void SpaceAdventureUICanvas::started() {
    _index = shop().chosen();
    showSkin();
    showCoins();
}

void SpaceAdventureUICanvas::LeftOrRight(bool isLeft) {
    _index = shop().beside(_index, isLeft ? -1 : 1);
    showSkin();
    scaleTo(ImageMainSkin->object(), 1, popTime).from(popFrom).ease(Ease::OutBack).alone();
}

void SpaceAdventureUICanvas::showSkin() {
    const CoinShop shop = this->shop();
    ImageMainSkin->picture = SkinList.at(size_t(_index)).RenWu;
    // Browsing also chooses: an owned skin becomes the one to fly with, while one not yet owned
    // leaves the earlier choice in place.
    const bool owned = shop.choose(_index);
    ButtonMainCoin->object().setOn(!owned);
    ButtonMainCoin->usable = shop.offer(_index) == CoinShop::Offer::affordable;
    TextMainCoin->text = toText(SkinList[size_t(_index)].Price);
}

void SpaceAdventureUICanvas::BuySkinIndex() {
    if (!shop().buy(_index)) return;
    playOnce(bought);
    punchScale(ImageMainSkin->object(), Vec3(0.2f), 0.5f);
    // Now that the skin is owned, this call also chooses it and hides the buy button.
    showSkin();
    showCoins();
}

void SpaceAdventureUICanvas::showCoins() { TextGameCoin->text = coinsOnStart->text = shop().purse.text(); }

// ---- Play

void SpaceAdventureUICanvas::begin(int) {
    // Must be set before the world goes on, since the first row calls passed(0), which reads it.
    firstSky = randomInt(0, int(skies.size()));
    PlayerSkin->picture = SkinList.at(size_t(shop().chosen())).RenWu;
    GameCreate->setOn(true);
}

void SpaceAdventureUICanvas::passed(int rows) {
    if (rows % rowsPerSky != 0) return;
    Image& place = *shell().place;
    // Every twelfth row moves one sky on, round the list: with 5 skies and firstSky 3, row 24
    // gives (3 + 2) % 5 = 0.
    const Color sky = skies.at(size_t(firstSky + rows / rowsPerSky) % skies.size());
    if (rows == 0) place.color = sky;
    else change(place, place.color, sky, skyTime);
}

void SpaceAdventureUICanvas::AddCoin() {
    shop().purse.add(1);
    showCoins();
}

void SpaceAdventureUICanvas::AddScore(int points) {
    if (!running()) return;
    _score += points;
    showScore(_score);
}

void SpaceAdventureUICanvas::caught(Vec3 place) {
    sparks->object().setPosition(place);
    sparks->emit(sparkCount);
}

void SpaceAdventureUICanvas::GameOver() {
    // Holds the rows as well as the rocket, through the speed they share.
    rocket->Pause();
    banks->speed = 0;
    drops->pause();
    splash->emit(splashCount);
    turnTo(*rocket->looks, {0, 0, crashTurn}, crashTime).ease(Ease::OutBack).alone();
    end(_score);
}

}  // namespace jump::space_adventure
