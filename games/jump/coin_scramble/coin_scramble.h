#pragma once
// Coin scramble: a rabbit runs about an empty wishing fountain and picks up the coins, while pigs sweep it.
#include "engine/draw/model.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "games/jump/coin_scramble/player.h"
#include "games/jump/coin_scramble/touch.h"
#include "games/kit/kit_game.h"

namespace jump::coin_scramble {

struct CFGLevel {
    int scoreToNextLevel = 200;
    int enemyLimit = 1;  // since the start
    RECORD(scoreToNextLevel, enemyLimit)
};

struct CFGSpawn {
    Ref<Object> spawnObject;
    int spawnChance = 1;
    RECORD(spawnObject, spawnChance)
};

// Names an operation of the game for its start, and one for its end.
struct CFGPowerup {
    std::string startFunction = "SetScoreMultiplier";
    float startParamater = 2;
    float duration = 10;
    std::string endFunction = "SetScoreMultiplier";
    float endParamater = 1;
    Ref<Image> icon;
    RECORD(startFunction, startParamater, duration, endFunction, endParamater, icon)

    float left = 0;  // seconds; 0 while it is not at work
};

class CFGGameController : public KitGame {
public:
    AreaLimits gameAreaLimits;
    Ref<CFGPlayer> playerObject;
    Ref<Object> startPosition;
    std::vector<CFGLevel> levels;
    std::vector<CFGSpawn> enemies, items;
    float enemyDelay = 1, itemDelay = 1, startDelay = 1;
    std::vector<CFGPowerup> powerups;
    Ref<ProgressBar> progressCanvas;
    Ref<Text> progressText, TextGameLevl;
    Sound soundLevelUp;
    Ref<Model> floor;
    std::vector<Color> floorColors;  // by level

    void begin(int level) override;
    void frame() override;

    // By name, from touches and power-ups.
    void ChangeScore(int change);
    void SetScoreMultiplier(int value) { scoreMultiplier = value; }
    void SetSpeedMultiplier(float value) { tellPlayer("SetSpeedMultiplier", value); }
    void RescalePlayer(float value) { tellPlayer("Rescale", value); }
    void ToggleImmortal() { tellPlayer("ToggleImmortal"); }
    void ToggleKiller() { tellPlayer("ToggleKiller"); }
    void SetGiant(float value);
    void ActivatePowerup(int index);
    void LevelUp();
    void GameOver();

    FIELDS_OF(KitGame, gameAreaLimits, playerObject, startPosition, levels, enemies, items, enemyDelay,
              itemDelay, startDelay, powerups, progressCanvas, progressText, TextGameLevl, soundLevelUp,
              floor, floorColors, ChangeScore, SetScoreMultiplier, SetSpeedMultiplier, RescalePlayer,
              ToggleImmortal, ToggleKiller, SetGiant, ActivatePowerup, LevelUp, GameOver)

    // To read.
    float enemyDelayCount = 0, itemDelayCount = 0;
    Ref<CFGPlayer> player;
    float score = 0, scoreCount = 0;  // the second one is shown, and follows
    int currentLevel = 0, enemyCount = 0, scoreMultiplier = 1;

private:
    void tellPlayer(std::string_view operation, const Value& value = {});
    void UpdateScore();
    void showLevel();
    void steer();
    Ref<Object> spawn(const std::vector<CFGSpawn>& among);
    void spawnItem();
    void spawnEnemy();
    Routine runPowerup(int index);

    bool usingMouse = false;
    Vec3 targetPosition{0};
};

}  // namespace jump::coin_scramble
