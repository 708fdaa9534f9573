#pragma once
#include "engine/media/sound.h"
#include "games/vision/arena/arena.h"

namespace vision::pig_and_wolves {

class BigWolfGameManager;

// Creeps towards the pig, ever more slowly, and stays at the fence until it is hit.
class BigWolfWolfPlay : public Component {
public:
    Ref<BigWolfGameManager> Manager;
    Ref<Object> Player;
    Ref<Sprite> look;
    Ref<Burst> burst;
    Sound ClipDefeat, ClipAtFence;

    void hit();

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Manager, Player, look, burst, ClipDefeat, ClipAtFence)

private:
    void count(int points);

    bool atFence = false;
};

// A cannon ball.
class BigWolfBulletPlay : public Component {
public:
    Ref<BigWolfGameManager> Manager;

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Manager)

private:
    float flown = 0;  // units
};

}  // namespace vision::pig_and_wolves
