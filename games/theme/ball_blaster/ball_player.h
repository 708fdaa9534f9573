#pragma once
// The cannon, what steers it and what it shoots.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/pool.h"
#include "engine/world/signal.h"

namespace theme::ball_blaster {

class Ball_Coin;
class Ball_Player;
class Ball_Stone;

// Lies over the whole field, but below the upgrades. With a gamepad the arrows move the point that the finger
// would.
class Ball_UniversalInput : public Component {
public:
    float MoveSpeed = 8;  // by the arrows

    bool IsPointerDown() { return std::exchange(_isPointerDown, false); }  // once for each press
    float GetTouchPointX() const { return _touchPositionX; }               // in the world
    bool IsShootPressed() const { return _isPressed; }

    void pointerDown(const Pointer&) override { _isPointerDown = true; }
    void frame() override;
    FIELDS(MoveSpeed)

private:
    float _touchPositionX = 0;
    bool _isPressed = false, _isPointerDown = false;
};

class Ball_Player : public Component {
public:
    Ref<Object> stage;  // floor, camera and all: it stands as high as the screen's shape puts the cannon
    Ref<Sprite> Player_Base, barrel;
    std::vector<Picture> SkinGun;
    float _movementSpeed = 8, _boundOffset = 0.6f;
    Ref<SoundSource> _audioSource;
    Sound _shotClip, _gameOverClip, _pickedUpCoinClip;
    Ref<Object> _bulletTemplate;
    int _generatedBulletsCount = 100;
    std::vector<Ref<Object>> _bulletPositions;  // one bullet leaves each at every shot
    float _shootSpeed = 0.06f;                  // seconds between shots
    int _shootPower = 1;
    bool _useInspectorValues = false;  // these two, not the stored upgrades
    Signal<Ball_Coin&> CointPickedUpEvent;

    void Reloading(int skin);
    float CheckBounds(float x) const { return std::clamp(x, _cameraBounds.x, _cameraBounds.y); }

    void created() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(stage, Player_Base, barrel, SkinGun, _movementSpeed, _boundOffset, _audioSource, _shotClip,
           _gameOverClip, _pickedUpCoinClip, _bulletTemplate, _generatedBulletsCount, _bulletPositions,
           _shootSpeed, _shootPower, _useInspectorValues)

private:
    void OnGameStarted();
    void Shoot();
    void hitBy(Ball_Stone& stone);

    Pool _bullets;
    Vec2 _cameraBounds{0};  // leftmost and rightmost place
    float PosY = 0;
    float untilShot = 0;  // seconds
};

// On the barrel: it breathes before the game, and pumps while the cannon shoots.
class Ball_PlayerBase : public Component {
public:
    bool IsShooting = false;

    void frame() override;
    FIELDS()

private:
    float time = 0;
};

// Flies straight up, through every stone on its way.
class Ball_Bullet : public Component {
public:
    Vec2 _bulletVelocity{0};
    int ShootPower = 1;

    void EnableMovement(int power);
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(_bulletVelocity)
};

}  // namespace theme::ball_blaster
