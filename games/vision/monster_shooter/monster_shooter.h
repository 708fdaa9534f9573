#pragma once
// The child aims at ten monsters that drift about: the gun, on whose object this sits, turns to the finger
// and fires by itself.
#include "engine/media/sound.h"
#include "engine/world/pool.h"
#include "games/vision/arena/arena.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::monster_shooter {

class AFireManager : public SimultaneousVisionUI {
public:
    Ref<Object> Bullet, BulletPool, Monster, MonsterPool;  // templates, and where their copies go
    int MonsterCount = 10;
    Ref<Object> Crosshair, FirePos;
    std::vector<Picture> SpriteMonster;
    Sound ClipFire, ClipHit;
    Ref<Burst> burst;

    void hit(Object& monster);

    void created() override;
    void GameStart() override;
    void playFrame() override { aim(); }
    FIELDS_OF(SimultaneousVisionUI, Bullet, BulletPool, Monster, MonsterPool, MonsterCount, Crosshair,
              FirePos, SpriteMonster, ClipFire, ClipHit, burst)

private:
    void aim();
    void fire();
    void spawnMonster();

    Pool Bullets, Monsters;
};

class AFireBullet : public Component {
public:
    Ref<AFireManager> Manager;

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Manager)
};

}  // namespace vision::monster_shooter
