#pragma once
// Whoever is in the penguin's way. From above it can land on most of them; their sides end the run.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "games/reaction/penguin_adventure/player.h"

namespace reaction::penguin_adventure {

// Its trigger lies on top of its solid body.
class Monster : public Component {
public:
    Sound soundDead;
    Ref<Object> deadFx;  // template
    int scoreRewarded = 200;

    void overlapEnter(const Overlap& overlap) override;
    void contactEnter(const Contact& contact) override;
    FIELDS(soundDead, deadFx, scoreRewarded)

protected:
    virtual bool harmless() const { return false; }
    virtual void stomped();  // it is gone at once
    virtual void touched() {}
    void vanish();
};

class PA_MonsterWalk : public Monster {
public:
    float speed = 0.02f;  // units in each step of physics
    float dieDelay = 1;   // seconds
    uint32_t LayerTurn = groundMask | 1u << postLayer;

    bool isDead = false;
    float direction = -1;

    void started() override;
    void physicsStep() override;
    FIELDS_OF(Monster, speed, dieDelay, LayerTurn)

protected:
    bool harmless() const override { return isDead; }
    void stomped() override;
    void touched() override;

private:
    float speedWalk = 0;
};

// Stands, or hovers.
class PA_MonsterV : public Monster {
public:
    FIELDS_OF(Monster)
};

// Hangs from a thread until somebody comes.
class PA_MonsterIV : public Monster {
public:
    Ref<Object> linePoint;
    Ref<Line> line;
    void lateFrame() override;
    FIELDS_OF(Monster, linePoint, line)
};

class PA_DetectMonsterFalling : public Component {
public:
    Ref<Body> monsterIV;
    Sound soundShowUp;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(monsterIV, soundShowUp)
};

// Waits under water, and leaps.
class PA_MonsterFish : public Monster {
public:
    float jumpForce = 500;
    float rotate = 60;          // degrees
    float delayAttack = 0.35f;  // seconds
    Sound soundAttack;
    bool isAttack = false;

    void Attack();
    Vec2 leap() const;                       // the speed with which it leaves the water
    std::optional<float> untilLeap() const;  // seconds, once it has seen the penguin
    FIELDS_OF(Monster, jumpForce, rotate, delayAttack, soundAttack)

protected:
    bool harmless() const override { return !isAttack; }

private:
    std::optional<double> leapsAt;
};

class PA_MonsterFishDetect : public Component {
public:
    Ref<PA_MonsterFish> monster;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(monster)
};

// Nothing helps against it but a jump or a snowball.
class PA_MonsterPipe : public Component {
public:
    void contactEnter(const Contact& contact) override;
    FIELDS()
};

// Flies straight on. Objects with it are no "Bullet" by name, or the penguin would take them for its own.
class PA_EnemyBullet : public Monster {
public:
    float speed = 0.1f;  // units in each step of physics
    bool isStop = false;

    void physicsStep() override;
    void unseen() override { destroy(Ref<Object>(object())); }
    FIELDS_OF(Monster, speed)

protected:
    void touched() override { isStop = true; }
};

class PA_MonsterBlock : public Component {
public:
    Ref<Object> BlockMonster, BlockEyes;
    bool isSurprise = false;
    Sound soundShowUp;

    void created() override { BlockMonster->setOn(false); }
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(BlockMonster, BlockEyes, isSurprise, soundShowUp)
};

class PA_MonsterEyes : public Component {
public:
    float open = 1, close = 0.3f;  // seconds
    Ref<Sprite> rend;
    void started() override { blink(); }
    FIELDS(open, close, rend)

private:
    Routine blink();
};

// Keeps ahead of the penguin and drops its helpers.
class PA_Boss : public Component {
public:
    Ref<Object> eyes, dropMonsterPoint;
    std::vector<Ref<Object>> Monsters;  // templates
    Sound soundDrop;
    float minAttackTime = 1, maxAttackTime = 3;  // seconds
    float offsetPlayer = 6;

    void started() override;
    void frame() override;
    void physicsStep() override;
    FIELDS(eyes, dropMonsterPoint, Monsters, soundDrop, minAttackTime, maxAttackTime, offsetPlayer)

private:
    Routine attack();
};

}  // namespace reaction::penguin_adventure
