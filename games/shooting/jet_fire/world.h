#pragma once
// What passes by.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/pool.h"

namespace shooting::jet_fire {

// On the ground's obstacles, flying enemies and flying items; the object's name tells which.
class JetFireObstacleScript : public Component {
public:
    Vec2 positionLimit{0};    // where it leaves
    std::string TypeFlyName;  // of an item: "1" to "6" a weapon, "7" health
    int HP = 0;

    void created() override;
    void enabled() override;
    void frame() override;
    FIELDS(positionLimit, TypeFlyName)

private:
    void leave();
    Vec3 originalPos{0};
};

// It shoots, and runs if its parent is called "Run".
class JetFireEnemy : public Component {
public:
    Vec2 positionLimit{0};
    Ref<Object> templateBullet;
    Ref<Object> firePoint;
    Ref<Object> bulletParent;
    Sound enemyShootSound;
    int HP = 100;

    void created() override;
    void enabled() override;
    void frame() override;
    void disabled() override;
    FIELDS(positionLimit, templateBullet, firePoint, bulletParent, enemyShootSound)

private:
    Pool bullets;
    Vec3 originalPos{0};
    double nextFire = 0;
};

// Two tiles of a layer take turns. A tree comes back as another one, or not at all.
class JetFireMoveToLeftSide : public Component {
public:
    float speedMove = 0;  // 0: as fast as the ground
    Vec2 positionLimit{0};
    std::vector<Picture> TreeSprites;

    void frame() override;
    FIELDS(speedMove, positionLimit, TreeSprites)
};

// Keeps the view's shape, with bars where the screen has another one.
class JetFireAdjustCameraRatio : public Component {
public:
    Vec2 sizeScreenTarget{16, 9};
    void started() override;
    FIELDS(sizeScreenTarget)
};

}  // namespace shooting::jet_fire
