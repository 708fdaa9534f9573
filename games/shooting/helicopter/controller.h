#pragma once
// What a level counts, brings and remembers. Its script sends the thieves; the helicopter and the thieves
// tell what became of them.
#include <map>

#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/pool.h"
#include "engine/world/signal.h"
#include "games/shooting/helicopter/levels.h"

namespace shooting::helicopter {

// All that is heard of a level.
class Helicopter_SoundManager : public Component {
public:
    Sound click, playerExplode, enemyShootSinger, enemyShootSpread, enemyShootRocket, rescue, explodeTower,
        enemySmallExplode, enemyMediumExplode, shootHitEnemy, victory, takeDamage, readygo;
    std::vector<Sound> wonLines, lostLines;  // spoken at the end
    Ref<SoundSource> chopGoingLoop;

    FIELDS(click, playerExplode, enemyShootSinger, enemyShootSpread, enemyShootRocket, rescue, explodeTower,
           enemySmallExplode, enemyMediumExplode, shootHitEnemy, victory, takeDamage, readygo, wonLines,
           lostLines, chopGoingLoop)
};

class Helicopter_HGameController : public Component {
public:
    static constexpr int startOrder = -10;  // the others count on it
    static inline Ref<Helicopter_HGameController> Instance;

    // ---- What the scene gives
    struct LevelThings {
        float enemyRespawnT1 = 1, enemyRespawnT2 = 1, enemyRespawnT3 = 1;  // seconds
        std::vector<Ref<Object>> bonusCoin, obstacles, belvedere;          // the cars stand among the towers
        RECORD(enemyRespawnT1, enemyRespawnT2, enemyRespawnT3, bonusCoin, obstacles, belvedere)
    };
    std::vector<LevelThings> levels;
    Ref<Object> enemyTemplateT1, enemyTemplateT2, enemyTemplateT3, coinTemplate, explosionTemplate,
        effectCoinTemplate, effectHitTemplate;
    Ref<Object> enemyHolder, bulletsHolder, effectHolder;
    Ref<Object> normalBoss, normalBoss2, bigBoss;  // the first two are the carriers
    Ref<Object> parachutist;
    Ref<Sprite> friendLook;
    std::vector<Picture> friends;  // another one each time
    float endPosBigBoss = 7;       // x
    Ref<Helicopter_SoundManager> sounds;

    // ---- This level
    int mapLevel = 0;
    int GetDataScore = 0;  // of all levels in a row
    int enemyAmount = 0, KilledEnemy = 0;
    int EnemyBonus = 0, BossBonus = 0, RescueBonus = 0;
    int parachutistAmount = 0, Coin = 0;
    bool helicopteCanTouch = false, StartFire = false, GameOver = false, Win = false;
    bool BossDead_1 = false, BossDead_2 = false;
    Signal<> onScore, onCoin, onLevelEnd;

    void SetUp(int level, int score);
    void StartLevel();
    void stopLevel() { script.stop(); }
    void UpdateScore();
    void UpdateCoin();
    void Victory();

    void CreateEffect(const Ref<Object>& source, Vec3 place);
    void SpawnBounty(int amount, Vec3 place);
    // All thieves draw on one stock of each kind of bullet.
    Ref<Object> shoot(const Ref<Object>& bullet, Vec3 from);

    void created() override { Instance = *this; }
    FIELDS(levels, enemyTemplateT1, enemyTemplateT2, enemyTemplateT3, coinTemplate, explosionTemplate,
           effectCoinTemplate, effectHitTemplate, enemyHolder, bulletsHolder, effectHolder, normalBoss,
           normalBoss2, bigBoss, parachutist, friendLook, friends, endPosBigBoss, sounds)

private:
    const LevelThings& things() const { return levels[size_t(mapLevel - 1)]; }
    float interval(EnemyKind kind) const;
    Pool& poolOf(const Ref<Object>& source, const Ref<Object>& holder);
    bool spawn(EnemyKind kind);
    void show(const Ref<Object>& enemy);

    Routine play();
    Routine wave();
    Routine bonusCoins();
    Routine take(Step step);
    void sendFriend();
    Routine twoBosses();
    Routine threeBosses();
    Routine EndLevel();

    Routine script;
    size_t friendsSent = 0;
    std::vector<Pool> enemies;  // by kind
    std::map<const Object*, Pool> pools;
};

}  // namespace shooting::helicopter
