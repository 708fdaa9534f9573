#include "games/jump/space_adventure/space_adventure.h"

#include "engine/world/tween.h"
#include "games/jump/space_adventure/row.h"
#include "games/kit/game_shell.h"

namespace jump::space_adventure {

namespace {
constexpr int coinsAtFirst = 10;
constexpr int sparkCount = 12, splashCount = 24;
constexpr int wonAfter = 30;         // points; a new best is a win, too
constexpr float besideFruit = 0.6f;  // from there the rocket misses it
constexpr float farAhead = 20, warnAhead = 6, besideRocket = 1.1f, rowHeight = 1;  // units
constexpr float hopWay = 2;  // units that a row comes down while a child makes one hop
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
    const bool owned = shop.choose(_index);
    ButtonMainCoin->object().setOn(!owned);
    ButtonMainCoin->usable = shop.offer(_index) == CoinShop::Offer::affordable;
    TextMainCoin->text = toText(SkinList[size_t(_index)].Price);
}

void SpaceAdventureUICanvas::BuySkinIndex() {
    if (!shop().buy(_index)) return;
    playOnce(bought);
    punchScale(ImageMainSkin->object(), Vec3(0.2f), 0.5f);
    showSkin();
    showCoins();
}

void SpaceAdventureUICanvas::showCoins() { TextGameCoin->text = coinsOnStart->text = shop().purse.text(); }

// ---- Play

void SpaceAdventureUICanvas::begin(int) {
    firstSky = randomInt(0, int(skies.size()));
    PlayerSkin->picture = SkinList.at(size_t(shop().chosen())).RenWu;
    GameCreate->setOn(true);
}

void SpaceAdventureUICanvas::passed(int rows) {
    if (rows % rowsPerSky != 0) return;
    Image& place = *shell().place;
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
    fruits++;
    sparks->object().setPosition(place);
    sparks->emit(sparkCount);
}

void SpaceAdventureUICanvas::GameOver() {
    rocket->Pause();
    banks->speed = 0;
    drops->pause();
    splash->emit(splashCount);
    turnTo(*rocket->looks, {0, 0, crashTurn}, crashTime).ease(Ease::OutBack).alone();
    end(_score, hasSteered && fruits > 1 && (_score >= wonAfter || _score > shell().best()));
}

// ---- The hand

void SpaceAdventureUICanvas::frame() {
    if (!running()) return;
    const int side = sideToShow();
    hand->keepTapping(side == 0 ? nullptr : side < 0 ? leftSide : rightSide);
}

// To the first fruit, then around one more biscuit in the way, and never into one beside the rocket.
int SpaceAdventureUICanvas::sideToShow() {
    if (fruits > 0 && knowsBiscuits) return 0;
    const Vec3 here = rocket->object().position();
    std::vector<Vec2> ahead;
    std::vector<float> beside, row;  // the next one
    std::optional<Vec2> fruit;
    for (auto& piece : findAll<SpaceAdventureObstacle>()) {
        const Vec2 away = flat(piece->object().position() - here);
        const bool isFruit = bool(piece->get<SpaceAdventureFruit>());
        if (isFruit && fruits == 0 && !fruit && away.y > 0) fruit = away;
        if (isFruit || away.y < -besideRocket) continue;
        if (away.y < besideRocket) beside.push_back(here.x + away.x);
        else ahead.push_back(away);
    }
    float nearest = farAhead;
    for (Vec2 away : ahead) nearest = std::min(nearest, away.y);
    for (Vec2 away : ahead)
        if (away.y <= std::min(nearest + rowHeight, warnAhead)) row.push_back(here.x + away.x);

    const float halfWidth = rocket->spawner->randomizeObstaclesXOffest;
    int way = 0;
    if (fruit && fruit->y <= nearest + rowHeight && fruit->y > besideRocket + hopWay * std::abs(fruit->x)) {
        if (std::abs(fruit->x) > besideFruit) way = fruit->x < 0 ? -1 : 1;
    } else {
        way = std::clamp(wayOut(rocket->lane, row, halfWidth), -1, 1);
        knowsBiscuits = warned && way == 0;
        warned = fruits > 0 && way != 0;
    }
    return wayOut(rocket->lane + way, beside, halfWidth) == 0 ? way : 0;
}

}  // namespace jump::space_adventure
