#pragma once
// Jumping blocks: a runner on an endless beam, which dodges what stands on it and what hangs below by
// changing to the other side or by a jump.
#include "games/kit/hint_hand.h"
#include "games/kit/kit_game.h"
#include "games/runners/jumping_blocks/player.h"

namespace runners::jumping_blocks {

class JumpBGameManager : public KitGame {
public:
    Ref<JumpBPlayer> player;
    Ref<Object> spawnPoint, startPlatform, platformTemplate;
    std::vector<Ref<Object>> obstacleTemplates;  // the easy ones first
    int easyOnes = 4;                            // at first; the others join them one by one
    int poolCount = 3;                           // of each kind
    float startOffset = 25;                      // from the start platform to the first one in the way
    float hangingOffset = 5;                     // who knows the game meets hanging ones before
    Vec2 minDistance{6, 0}, maxDistance{10, 0};  // x: from one to the next; y: above the beam
    Sound gameoverSFX;
    Ref<HintHand> hand;

    float PlatformHeight() const;
    void SetGameOver();
    Move moveFor(float reach) const;  // what the next obstacle asks for, once it is that near
    bool mustSwap() const;            // for one, and whoever plays is new

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, player, spawnPoint, startPlatform, platformTemplate, obstacleTemplates, easyOnes,
              poolCount, startOffset, hangingOffset, minDistance, maxDistance, gameoverSFX, hand)

private:
    void makeCourse();
    void addKind();
    void CheckPositions();
    void placeAhead(Object& platform);
    void placeObstacle(Object& obstacle);
    Ref<Object> nextObstacle(float reach) const;
    void showWay();

    std::vector<Ref<Object>> platforms, obstacles, passedObstacles;
    float platformWidth = 0, platformOffset = 0, obstacleOffsetX = 0;
    int score = 0, kinds = 0;
    Move asked = Move::none, shown = Move::none;
    bool shownBelow = false, helped = false;
    int alone = 0;  // obstacles in the way that were passed without help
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
