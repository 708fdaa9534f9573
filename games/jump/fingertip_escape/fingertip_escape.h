#pragma once
// The player follows the finger, picks up keys, and keeps away from all else that moves.
#include "engine/media/sound.h"
#include "engine/world/pool.h"
#include "games/jump/fingertip_escape/pace.h"
#include "games/jump/fingertip_escape/pieces.h"
#include "games/kit/kit_game.h"

namespace jump::fingertip_escape {

class FingertipEscapeGameManager : public KitGame {
public:
    static inline Ref<FingertipEscapeGameManager> Instance;

    std::vector<Picture> PlayerSpritesList;  // another one in each game
    std::vector<Picture> EnemySpritesList;   // of the follower, of all others
    std::vector<Picture> places;             // the same; none behind glasses
    Ref<Player> player;
    Ref<Object> EnemyPre, KeyPre, obstaclePre;  // templates
    Ref<Object> EffectPre, TakenPre;  // templates of what is seen at a hit, and at a key that was taken
    Ref<Object> field;                // their copies go there
    std::vector<Sound> audioClips;    // see Clip
    float launcherShift = 0;          // of its collider: its tail harms nobody

    enum Clip { enemySetsOff, keyIsLost, hit, keyIsTaken };
    const Pace& pace() const { return now; }
    Vec2 view() const;  // half of what can be seen
    float obstacleLength() const;
    void playEffect(Clip clip, Object& at);

    void playerHit();
    void take(Object& key);
    void giveBack(Object& piece);  // an enemy, a key or an obstacle

    void created() override;
    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override { clear(); }
    FIELDS_OF(KitGame, PlayerSpritesList, EnemySpritesList, places, player, EnemyPre, KeyPre, obstaclePre,
              EffectPre, TakenPre, field, audioClips, launcherShift)

private:
    void createEnemy();
    void createKey();
    void createObstacle();
    float enemyHeight() const;
    Vec2 freePlace() const;
    void settle(Object& piece) const;
    Ref<Enemy> launch();
    Routine launchRing(int count);
    void clear();

    Pace now;
    Pool followers, launchers, keys, obstacles;  // one follower at a time
    float sinceEnemy = 0, sinceKey = 0, sinceObstacle = 0, sinceLevel = 0;
    int score = 0;
};

}  // namespace jump::fingertip_escape
