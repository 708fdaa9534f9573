#pragma once
// A base is a paper star behind walls. The others' sends out tanks; the child's brings its tank back.
#include "games/shooting/tank_battle/battle.h"
#include "games/shooting/tank_battle/progress.h"
#include "games/shooting/tank_battle/tank_ai.h"
#include "games/shooting/tank_battle/tanks.h"

namespace shooting::tank_battle {

class BTB_StarBase : public Component {
public:
    Ref<Object> explosionTemplatesFX;
    Picture spriteStar, spriteSkull;  // whole, crumpled
    Sound breaks;

    void CallDestroyBase();
    void Reset();
    FIELDS(explosionTemplatesFX, spriteStar, spriteSkull, breaks)

private:
    void show(bool whole);
};

class BTB_BaseController : public Component {
public:
    Ref<Object> brickWalls;  // its walls, below it
    Ref<BTB_StarBase> star;
    Ref<Object> FX_Spawn;
    Sound shieldBreak;

    bool isBaseDead() const { return isDead; }
    virtual void Reset();
    virtual void DestroyBase() = 0;
    void ExplosionBase();

    void created() override;
    FIELDS(brickWalls, star, FX_Spawn, shieldBreak)

protected:
    std::vector<Ref<BTB_Block>> walls() const;
    void showWalls(int sprite);
    Routine ChangeToBlockWall();
    Routine ChangeToBrickWall();

    bool isDead = false;
};

// How a stage sets up one of the others' bases.
struct BaseSettings {
    Vec2 at{0, 3.5f};
    std::vector<Vec2> spawnPoints;
    std::vector<float> weights;   // of the kinds of tanks, in the order of listEnemys
    int NumberEnemyEachTurn = 3;  // on the field at once
    int MaxEnemy = 7;             // the one that opens the base
    int percentageToShieldEnemy = 20;
    RECORD(at, spawnPoints, weights, NumberEnemyEachTurn, MaxEnemy, percentageToShieldEnemy)
};

class BTB_BaseEnemy : public BTB_BaseController {
public:
    std::vector<Ref<Object>> listEnemys;  // the last one is the items car
    Ref<Object> FX_Explosion_Nucle, FX_SpecialEnemy;
    bool tutorial = false;
    BaseSettings settings;

    std::vector<Ref<Object>> enemySpawneds;  // on the field
    bool isOpen = false;                     // its walls can be broken

    void FreezingEnemyItemPickup(float timeWait);
    void ExplosionNuCleItemPickup();
    void Reset() override;
    void DestroyBase() override;

    void created() override;
    FIELDS_OF(BTB_BaseController, listEnemys, FX_Explosion_Nucle, FX_SpecialEnemy, tutorial)

private:
    void StartSpawnEnemy();
    Routine firstWave();
    Routine SpawnEnemy();
    Routine itemsCar();
    Routine freeze(float time);
    Routine SlowMotionExplosion();
    Vec2 freeSpawnPoint() const;
    void InplementBehavious(Object& tank);
    void lose(Object& tank, bool special);

    int currentNumberSpawn = 0;
    bool isFreezing = false;
};

class BTB_BasePlayer : public BTB_BaseController {
public:
    Ref<BTB_TankPlayer> player;
    Ref<Object> spawnPoint;
    Ref<BTB_ScoreUI> hearthUI;
    Ref<Object> FX_ShieldActive;
    int int_base_health = 3, max_base_health = 5;

    int Current_base_health() const { return lives; }
    void setCurrent_base_health(int value);
    void ActiveBlockWall(float timeAlive);  // the longest one counts
    void Reset() override;
    void DestroyBase() override;

    void created() override;
    FIELDS_OF(BTB_BaseController, player, spawnPoint, hearthUI, FX_ShieldActive, int_base_health,
              max_base_health)

private:
    void Inital();
    Routine respawn();
    Routine wall();

    int lives = 0;
    double wallEnds = 0;
    bool hasWall = false;
};

}  // namespace shooting::tank_battle
