#pragma once
// Submarine: an otter steers through a sunken ship's cargo. Coins buy power-ups and other submarines.
#include "engine/ui/image.h"
#include "engine/ui/parts/toast.h"
#include "games/kit/coin_shop.h"
#include "games/kit/hours.h"
#include "games/kit/kit_game.h"
#include "games/runners/submarine/generator.h"
#include "games/runners/submarine/missions.h"
#include "games/runners/submarine/player.h"

namespace runners::submarine {

enum class Powerup { ExtraSpeed, Shield, SonicBlast, Revive };

Purse coinPurse();
Purse stock(Powerup kind);

// A wave that runs ahead and clears the way.
class IRT_SonicBlast : public Component {
public:
    Vec2 startPosition{-5, 0}, endPosition{13, 0};
    float time = 1.2f;
    Signal<Object&> onHit;
    Signal<> onEnd;

    void Activate();
    void Reset();

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(startPosition, endPosition, time)

private:
    void Disable();
    float progress = 0;
    Ref<Object> lastObstacle;
};

class IRT_GUIManager : public KitGame {
public:
    Ref<IRT_PlayerManager> playerManager;
    Ref<IRT_LevelGenerator> levelGenerator;
    Ref<IRT_MissionManager> missionManager;
    Ref<IRT_SonicBlast> sonicBlast;
    Ref<Text> coinText;                       // of this run
    std::vector<Ref<Object>> powerupButtons;  // in the order of Powerup
    float extraSpeedFactor = 4;               // nobody can steer any more when the world itself is as fast
    float extraSpeedLength = 4;
    Sound missionCompleteClip, powerupUsedClip, reviveClip;
    std::vector<Ref<Image>> looks;  // the chosen submarine on other pages
    Ref<Hours> hours;
    Ref<Toast> missionSign;  // tells what was done

    // ---- The buttons during play
    void UseExtraSpeed() { use(Powerup::ExtraSpeed); }
    void UseShield() { use(Powerup::Shield); }
    void UseSonicWave() { use(Powerup::SonicBlast); }
    void RevivePlayer();

    void ChangeSkin(int id);
    int collectedCoins = 0;  // in this run

    void started() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, playerManager, levelGenerator, missionManager, sonicBlast, coinText, powerupButtons,
              extraSpeedFactor, extraSpeedLength, missionCompleteClip, powerupUsedClip, reviveClip, looks,
              hours, missionSign, UseExtraSpeed, UseShield, UseSonicWave, RevivePlayer)

private:
    void steer();
    void use(Powerup kind);
    void ShowAvailablePowerups();
    void showButton(Powerup kind, bool visible);
    void CoinCollected(Object& coin);
    void ShowPowerup(Object& pickup);
    void ShowCrashScreen();
    void ShowFinishMenu();
    void showCoins();

    bool held = false, powerupUsed = false;
    Timer offer;  // to go on after a crash
};

}  // namespace runners::submarine
