#pragma once
// Rocket run: a wind-up rocket follows the finger through brass planets, and gathers coins before its spring
// runs down.
#include "games/kit/kit_game.h"
#include "games/runners/rocket_run/gauge.h"

namespace runners::rocket_run {

class RR_GameManager : public KitGame {
public:
    Ref<RR_Player> player;
    Ref<RR_Field> field;
    Ref<RR_CameraFollowTarget> mainCam;
    Ref<RR_FillManager> fuelManager, powerManager, shieldManager;
    Ref<Object> menuPreGameover;  // offers to go on
    Ref<Image> clockSand;         // runs out with that offer
    int continuePlayPrice = 10;
    Ref<SoundSource> shieldSource, powerSource;  // heard while they are on
    Sound coin, windUp, addMoney, highScore, playerHit, rocketExplode;

    void ContinueClicked();

    int currentScore = 0;

    void created() override;
    void started() override;
    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(KitGame, player, field, mainCam, fuelManager, powerManager, shieldManager, menuPreGameover,
              clockSand, continuePlayPrice, shieldSource, powerSource, coin, windUp, addMoney, highScore,
              playerHit, rocketExplode, ContinueClicked)

private:
    void takeOff();
    void touch(Object& other);
    void smash(Object& other);
    void collect(RR_Item& item);
    void UpdateScore(int more);
    void explode();
    void PreGameover();
    void finish();
    void stopBoosts();
    void ResetScene();

    bool inRun = false;
    Tween countdown;
};

}  // namespace runners::rocket_run
