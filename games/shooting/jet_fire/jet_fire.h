#pragma once
// Jet fire: a child with a fizzing coconut on its back flies and shoots its way through a valley that passes
// by.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/world/pool.h"
#include "games/kit/kit_game.h"
#include "games/shooting/jet_fire/pilot.h"

namespace shooting::jet_fire {

class JetFireGameController : public KitGame {
public:
    static inline Ref<JetFireGameController> Instance;

    Ref<Object> obstacles, enemiesFly, enemiesRun, itemTypes;  // hold what comes
    Ref<Object> coinEffect, smallExplosion, bigExplosion;
    std::vector<Ref<Sprite>> bgLayers;
    std::vector<Picture> bgSprite;  // one of them for each run
    std::vector<Color> bgLights;    // and its light
    std::vector<Ref<Sprite>> lit;   // on what stands before it
    float playerSpeed = 1;          // of the world, units a second
    float enemyFireRate = 1;        // seconds between two shots of one enemy
    float coinPoint = 1;            // coins for each one picked up
    Ref<JetFirePlayerController> pilot;
    Ref<ProgressBar> playerHPBar;
    Ref<Text> coinText;
    Sound coinSound, explosionSound;
    Ref<Object> fireButton;

    bool IsRespawnObstacle = false;  // the next one has been called, and the present one is still there

    void CreateExplosion(bool small, Vec3 position);
    void CreateCoinEffect(Vec3 position);
    void RespawnObstacle();
    void GameOver(int distance) { end(distance); }
    void UpdatePlayerHP(int amount);

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, obstacles, enemiesFly, enemiesRun, itemTypes, coinEffect, smallExplosion, bigExplosion,
              bgLayers, bgSprite, bgLights, lit, playerSpeed, enemyFireRate, coinPoint, pilot, playerHPBar,
              coinText, coinSound, explosionSound, fireButton)

private:
    void RandomBackGround();
    Routine StartSpawnObstacle();
    Routine StartSpawnEnemyFly();
    Routine StartSpawnEnemyRun();

    Pool coinEffects, smallExplosions, bigExplosions;
    float coinAmount = 0;
};

}  // namespace shooting::jet_fire
