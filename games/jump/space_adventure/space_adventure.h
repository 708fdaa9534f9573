#pragma once
// Space adventure: a milk bottle flies through a galaxy of milk, around biscuits and towards fruit and coins.
#include "engine/draw/animator.h"
#include "engine/draw/particles.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/jump/space_adventure/rocket.h"
#include "games/kit/coin_shop.h"
#include "games/kit/kit_game.h"

namespace jump::space_adventure {

struct Skin {
    Picture RenWu;
    int Price = 0;
    RECORD(RenWu, Price)
};

class SpaceAdventureUICanvas : public KitGame {
public:
    std::vector<Skin> SkinList;
    std::vector<Color> skies;  // one after the other
    Ref<Object> GameCreate;    // the world, off until play begins
    Ref<Text> TextMainCoin, TextGameCoin, coinsOnStart;
    Ref<Image> ImageMainSkin;
    Ref<Button> ButtonMainCoin;
    Ref<Sprite> PlayerSkin;
    Ref<SpaceAdventureRocketController> rocket;
    Ref<SpaceAdventureLoadBar> planet;
    Ref<ClipPlayer> banks;
    Ref<Particles> drops, sparks, splash;
    Sound bought;

    // ---- The shop on the start page
    void LeftOrRight(bool isLeft);
    void BuySkinIndex();

    // ---- For the pieces and the rocket
    void passed(int rows);
    void AddCoin();
    void AddScore(int points);
    void GameOver();
    void caught(Vec3 place);

    void started() override;
    void begin(int level) override;
    void leaving(bool toStartPage) override { planet->saveRotation(); }
    FIELDS_OF(KitGame, SkinList, skies, GameCreate, TextMainCoin, TextGameCoin, coinsOnStart, ImageMainSkin,
              ButtonMainCoin, PlayerSkin, rocket, planet, banks, drops, sparks, splash, bought, LeftOrRight,
              BuySkinIndex)

private:
    CoinShop shop() const;
    void showSkin();
    void showCoins();

    int _score = 0, _index = 0;
    int firstSky = 0;
};

}  // namespace jump::space_adventure
