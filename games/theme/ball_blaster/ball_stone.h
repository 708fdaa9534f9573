#pragma once
// Stones bounce about with their hit points written on them. One that breaks lets out the smaller stones and
// the coins that hide in it.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/media/sound.h"
#include "engine/world/signal.h"

namespace theme::ball_blaster {

class Ball_Coin;
class Ball_Player;

class Ball_Stone : public Component {
public:
    Vec2 _startFlyingVelocity{0};
    float bounceHeight = 5;  // wherever it was let out: a low one could be neither hit nor passed
    int _hp = 20;
    Ref<Sprite> look;
    Ref<WorldText> _hpText;
    std::vector<Ref<Ball_Stone>> _childStones;  // switched off, as the coins are
    std::vector<Ref<Ball_Coin>> _coins;
    Ref<Particles> splinters;  // likewise
    Sound _crashClip;
    Signal<> OnBrokenEvent;
    Signal<int> OnBulletHitEvent;  // with the hit points that it lost

    void DisableMovement();
    void EnableMovement();
    void UpdateHP(int newHP);

    void created() override;
    void overlapEnter(const Overlap& overlap) override;
    void contactEnter(const Contact& contact) override;
    FIELDS(_startFlyingVelocity, bounceHeight, _hp, look, _hpText, _childStones, _coins, splinters,
           _crashClip)

private:
    void StoneBroken();
    void DropChildStones();
};

// Sends in a stone at the start, and at most one more whenever one breaks: small ones first, then medium
// ones, then big ones only, each tougher than the last.
class Ball_StoneGenerator : public Component {
public:
    Ref<Ball_Player> _player;
    std::vector<Ref<Ball_Stone>> _smallStoneTemplate, _mediumStoneTemplate, _bigStoneTemplate;
    int _smallStoneCount = 0, _mediumStoneCount = 0;  // one more than this comes of each
    std::vector<Ref<Object>> _startPoints, _endPoints;
    float _startMovementLerpSpeed = 2;  // units a second
    int _startGeneratedStoneHP = 10;
    int _maxStoneCountInScene = 0;
    int _brokenStonesCount = 1;
    float bounceFactor = 1;  // stones leap higher in a taller field
    Signal<Ball_Stone&> OnStoneSpawnedEvent;

    void started() override;
    FIELDS(_player, _smallStoneTemplate, _mediumStoneTemplate, _bigStoneTemplate, _smallStoneCount,
           _mediumStoneCount, _startPoints, _endPoints, _startMovementLerpSpeed, _startGeneratedStoneHP,
           _maxStoneCountInScene, _brokenStonesCount, bounceFactor)

private:
    void OnGameStarted();
    void OnStoneBroken();
    void toughen();
    void spawnNext();
    void SpawnStone(const Ref<Ball_Stone>& stoneTemplate);
    void enrol(Ball_Stone& stone, int hp);

    int _smallStoneSpawnedCount = 0, _mediumStoneSpawnedCount = 0;
    int _stoneCountInScene = 0;  // those still hidden too
};

}  // namespace theme::ball_blaster
