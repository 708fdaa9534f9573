#pragma once
// What flies in plane wars.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"

namespace shooting::plane_wars {

class PlaneWars_GameManager;

enum class PlaneWars_EnemyType { None, Enemy_1, Enemy_2, Enemy_3, Boss_1, Boss_2 };
// Each bullet bears the name of its type.
enum class PlaneWars_BullettType { None, EnemyBullet, BossBullet, PlayerBullet };

class PlaneWars_Player : public Component {
public:
    Ref<Sprite> BgSpriteRenderer;  // the sea, which passes by below
    float seaSpeed = 1;
    float smoothing = 1;  // how fast it follows the finger
    float FireSpeed = 1;  // seconds between two volleys
    Ref<Object> Bullet;
    Ref<Object> BulletPoint1, BulletPoint2, BulletPoint3;
    std::vector<Picture> RSprites, BGSprites;
    Ref<Sprite> LSpriteRenderer, RSpriteRenderer;
    Ref<PlaneWars_GameManager> gameManager;
    Sound BulletClip;

    void StartInit(int diff);

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(BgSpriteRenderer, seaSpeed, smoothing, FireSpeed, Bullet, BulletPoint1, BulletPoint2, BulletPoint3,
           RSprites, BGSprites, LSpriteRenderer, RSpriteRenderer, gameManager, BulletClip)

private:
    void steer();
    void fire();

    int difficulty = 0;
    float timer = 0;
};

// It comes down from above. A boss patrols sideways near the top and never leaves.
class PlaneWars_Enemy : public Component {
public:
    struct Skin {
        std::vector<Picture> GreenSkin;  // the first one counts
        RECORD(GreenSkin)
    };

    PlaneWars_EnemyType EnemyType = PlaneWars_EnemyType::None;
    PlaneWars_BullettType BullettType = PlaneWars_BullettType::EnemyBullet;
    Ref<PlaneWars_GameManager> gameManager;
    float Width = 1, Height = 1;  // of its own, so that it neither sticks out nor pops up
    float Timer = 1;              // seconds between two shots
    float Speed = 1;
    int Bloom = 1;  // hits that it takes
    int Score = 1;
    bool IsFire = false;
    Ref<Object> Bullet, BulletPoint;
    std::vector<Skin> BossList, EnemyList;

    bool isBoss() const { return EnemyType >= PlaneWars_EnemyType::Boss_1; }

    void enabled() override;
    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(EnemyType, BullettType, gameManager, Width, Height, Timer, Speed, Bloom, Score, IsFire, Bullet,
           BulletPoint, BossList, EnemyList)

private:
    float timer = 0, way = 1;
    int bloom = 0;
};

class PlaneWars_Bullet : public Component {
public:
    Ref<PlaneWars_GameManager> gameManager;
    void frame() override;
    FIELDS(gameManager)
};

}  // namespace shooting::plane_wars
