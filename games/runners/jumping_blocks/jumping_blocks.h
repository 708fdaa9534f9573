#pragma once
// Jumping blocks: a runner on an endless beam, which dodges what stands on it and what hangs below by
// changing to the other side or by a jump.
#include "games/kit/kit_game.h"
#include "games/runners/jumping_blocks/player.h"

namespace runners::jumping_blocks {

class JumpBGameManager : public KitGame {
public:
    Ref<JumpBPlayer> player;
    Ref<Object> spawnPoint, startPlatform, platformTemplate;
    std::vector<Ref<Object>> obstacleTemplates;
    int poolCount = 3;                           // of each kind
    float startOffset = 15;                      // from the start platform to the first one
    Vec2 minDistance{6, 0}, maxDistance{10, 0};  // x: from one to the next; y: above the beam
    Sound gameoverSFX;

    float PlatformHeight() const;
    void SetGameOver();

    void begin(int level) override;
    FIELDS_OF(KitGame, player, spawnPoint, startPlatform, platformTemplate, obstacleTemplates, poolCount,
              startOffset, minDistance, maxDistance, gameoverSFX)

private:
    void makeCourse();
    void CheckPositions();
    void placeAhead(Object& platform);
    void placeObstacle(Object& obstacle);

    std::vector<Ref<Object>> platforms, obstacles, passedObstacles;
    float platformWidth = 0, platformOffset = 0, obstacleOffsetX = 0;
    int score = 0;
};

// Sees the runner from the side, and lets the far things pass more slowly.
class JumpBPlayerCamera : public Component {
public:
    Vec2 offsets{0};
    Ref<Object> target;
    Ref<Object> scenery;
    float sceneryTile = 20;  // after which it repeats

    void lateFrame() override;
    FIELDS(offsets, target, scenery, sceneryTile)
};

}  // namespace runners::jumping_blocks
