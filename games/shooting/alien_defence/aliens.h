#pragma once
// The aliens. Each enters beyond the right edge, goes straight to a stopping place, and then acts.
#include "engine/draw/sprite.h"
#include "games/shooting/alien_defence/shooters.h"

namespace shooting::alien_defence {

// How all of them move. A list of heights and one of stopping places, of which each takes one by chance.
class March : public Component {
public:
    Ref<Sprite> spriteRender;
    std::vector<float> pointsAppear_AxisY, destinationPoints_AxisX;  // no heights: it begins where it is
    float timeToMove = 1;
    float widthsOutside = 1;  // of its picture, from the edge
    Signal<> arrived;

    void moveTo(Vec2 endPoint, float seconds);
    void runIn();  // at its present height

    void enabled() override;
    void frame() override;
    FIELDS(spriteRender, pointsAppear_AxisY, destinationPoints_AxisX, timeToMove, widthsOutside, arrived)

private:
    Vec2 startPoint{0}, endPoint{0};
    double timeStartMove = 0;
    float duration = 1;
    bool isMoving = false;
};

// Where an alien is hit. It sits on the alien or on a child of it.
class AD_EnemyBody : public Component {
public:
    Ref<Object> hpBar;
    int HP = 100;
    int coinNumber = 2;
    float scoreBonus = 100;

    void enabled() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(hpBar, HP, coinNumber, scoreBonus)

protected:
    Object& objectParent() const { return object().getAbove<March>()->object(); }
    void explode();  // and is counted
    bool isDead = false;

private:
    void takeHit(int damage);

    int originalHP = 100;
    bool isDetected = false;
};

class AD_Enemy : public AD_Shootable {
public:
    bool firesRockets = false;

    void created() override;
    void enabled() override { canShoot = false; }
    void frame() override;
    FIELDS_OF(AD_Shootable, firesRockets)

protected:
    bool canShoot = false;
};

// Released by a ship: falls to the ground first.
class AD_MiniEnemy : public AD_Enemy {
public:
    std::vector<float> startPointToRun_AxisY;
    float timeToFall = 1;

    void created() override;
    void enabled() override;
    FIELDS_OF(AD_Enemy, startPointToRun_AxisY, timeToFall)

private:
    bool isFalling = false;
};

class AD_EnemyMelee : public Component {
public:
    Ref<Animator> armAnim;
    int damage = 2;  // to the wall, at each swing

    void swing();

    void created() override;
    FIELDS(armAnim, damage, swing)
};

// Blows itself up on the wall.
class AD_EnemyBoom : public AD_EnemyBody {
public:
    int attackDamage = 10;

    void AttackHuman();

    void created() override;
    FIELDS_OF(AD_EnemyBody, attackDamage, AttackHuman)
};

class AD_EnemyShip : public Component {
public:
    Ref<Object> miniEnemy;  // the template
    Ref<Object> gate;       // shown while it releases
    Ref<Object> spawnEnemyPoint;
    float waveRate = 2.5f, spawnRate = 1;
    int enemyPerSpawn = 1;

    void created() override;
    void enabled() override;
    void started() override;
    void frame() override;
    FIELDS(miniEnemy, gate, spawnEnemyPoint, waveRate, spawnRate, enemyPerSpawn)

private:
    Routine Spawn();

    Pool miniEnemyPool;
    double nextWave = 0;
    bool canSpawn = false;
};

}  // namespace shooting::alien_defence
