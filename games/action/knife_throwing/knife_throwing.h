#pragma once
// Knife throwing: each tap throws a toy knife at a turning target. It sticks, unless another one is there.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/world/content.h"
#include "games/action/knife_throwing/target.h"
#include "games/kit/coin_shop.h"
#include "games/kit/kit_game.h"

namespace action::knife_throwing {

// Apples buy knives. The menu and the game share them.
const CoinShop& knives();
constexpr int knifePrice = 500;
// The one to be thrown: chosen, or only looked at until the menu opens again.
int& knifeInHand();

class BladetossGamePlayManager : public KitGame {
public:
    Data<std::vector<StageTarget>> circleTemplates, BossTemplates;
    std::vector<Picture> knifePictures;
    Ref<Object> circle;  // the target; what sticks in it hangs there
    Ref<Sprite> wood;
    Picture woodSprite, blueWoodSprite;
    Ref<Object> knife, apple, icon;  // templates; the last one of the counter
    Ref<Object> KnifeSpawnPoint, counter;
    Ref<Object> chips, dust, splat, blueSplat, juice;  // effects, templates too
    std::vector<Ref<Image>> stageIcons;
    Color stageIconActiveColor, stageIconNormalColor;
    Ref<Object> bossFightStart, bossFightEnd;
    Ref<Object> beaver;  // jumps for joy
    Sound ThrowKnifeSfx, strikeSfx, woodHitSfx, LasthitSfx, appleHitSfx, bossSfx, bossEndSfx;
    int cLevel = 1;  // the first stage

    int stage() const { return Stage; }
    int stuck() const { return int(thrown.size()); }
    bool mayThrow() const;
    // Whether a knife would find room if the target had turned so much further, in degrees.
    bool isFree(float turnedOn, float spare = 0) const;

    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, circleTemplates, BossTemplates, knifePictures, circle, wood, woodSprite,
              blueWoodSprite, knife, apple, icon, KnifeSpawnPoint, counter, chips, dust, splat, blueSplat,
              juice, stageIcons, stageIconActiveColor, stageIconNormalColor, bossFightStart, bossFightEnd,
              beaver, ThrowKnifeSfx, strikeSfx, woodHitSfx, LasthitSfx, appleHitSfx, bossSfx, bossEndSfx,
              cLevel)

private:
    bool isBossStage() const { return Stage % 5 == 0; }
    bool isBlue() const { return Stage % 10 >= 5; }
    void SetupGame();
    void ApplyRotation();
    Ref<Object> stick(Object& what, float angle, float gap, float turn);
    void makeKnife();
    void fly(float seconds);
    void OnBladetoss();
    void strike();
    Routine burst();
    Routine NextLevel();
    void UpdateLable();
    void takeApples();
    void tossAway(Object& one, Vec2 velocity, float spin);

    StageTarget target;
    std::vector<Ref<Object>> thrown, placed, apples, icons;
    Ref<Object> currentKnife;  // waits, or flies
    bool isFire = false, isOver = false;
    int Stage = 1, Score = 0, totalSpawnKnife = 0, rotation = 0;
    float ready = 0;  // seconds
    Tween turning;
};

}  // namespace action::knife_throwing
