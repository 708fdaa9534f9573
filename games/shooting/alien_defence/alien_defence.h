#pragma once
// A tiger cub guards the wall of a fort, and the dumplings behind it, from hungry aliens. They come in waves;
// a level is won when all of them are gone, and lost when the wall is.
#include "engine/draw/clip.h"
#include "games/kit/kit_game.h"
#include "games/shooting/alien_defence/aliens.h"
#include "games/shooting/alien_defence/screen.h"

namespace shooting::alien_defence {

// Some aliens of one kind, and when they come.
struct Phase {
    AD_EnemyType type = AD_EnemyType::NORMAL_ON_GROUND;
    float timeDelay = 1;  // seconds before the first
    int enemyAmount = 1;
    float spawnRate = 1;  // seconds between two of them
    RECORD(type, timeDelay, enemyAmount, spawnRate)
};
struct Level {
    std::vector<Phase> phases;  // the last one has an alien, or the level never ends
    RECORD(phases)
};

class AD_GameController : public KitGame, public AD_Singleton<AD_GameController> {
public:
    Data<std::vector<Level>> levels;
    Ref<AD_UIManager> uiManager;
    Ref<Object> normalOnGround, bigOnGround, meleeOnGround, boom, normalOnAir, bigOnAir, ship;  // templates
    Ref<Object> humanHit, enemyHit, explosion, coin, caught;
    int coinFactor = 2;
    Ref<Object> pointPullCoin;
    Ref<Sprite> hills;
    std::vector<Picture> places;  // six levels in each, again and again
    int wallHP = 100;
    Ref<Sprite> wallSprite;
    std::vector<Picture> wallBreakSpr;  // damaged, badly damaged
    Ref<ClipPlayer> wallAnim;
    Sound wallFalls;
    Ref<Object> helper, grenade;
    std::vector<Ref<AD_Bullet>> humanRocketGroup3, humanRocketGroup5;
    Ref<Object> winAllLevels;  // the end page after the last level

    int currentLevel = 1;
    int TotalEnemies = 0;
    float CurrentCoin = 0, CoinsReached = 0;
    int EnemiesDead = 0, MissilesUsed = 0;

    Vec2 PointPullCoin() const;
    void CheckTotalEnemies();  // one has gone
    void SpawnMissileRain();
    void floatAway(const Sprite& alien);  // in a bubble
    void EarnMedal(int index) const;      // once
    void BackToMenu(int goToShop);

    void created() override;
    Task<> intro() override;
    void begin(int level) override;
    void ended(bool won) override;
    void leaving(bool toMenu) override;
    FIELDS_OF(KitGame, levels, uiManager, normalOnGround, bigOnGround, meleeOnGround, boom, normalOnAir,
              bigOnAir, ship, humanHit, enemyHit, explosion, coin, caught, coinFactor, pointPullCoin, hills,
              places, wallHP, wallSprite, wallBreakSpr, wallAnim, wallFalls, helper, grenade,
              humanRocketGroup3, humanRocketGroup5, winAllLevels, BackToMenu)

private:
    void InitSomeObject();
    Routine GenerateLevel();
    void IncreaseCoin();
    void IncreaseScore(float bonus);
    void DecreaseWallHP(int damage);
    Routine win();
    void storeProgress() const;

    Pool enemies[7], effects[3], coins, bubbles;
    bool isSpawningEnemies = false, winGame = false;
    int totalEnemiesDead = 0;
    int goesToShop = 0;
    float score = 0;
};

}  // namespace shooting::alien_defence
