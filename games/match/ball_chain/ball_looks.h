#pragma once
#include <map>

#include "engine/draw/sprite.h"
#include "engine/world/pool.h"

namespace match::ball_chain {

// Hands out what came back last, and makes three more when nothing is left.
Pool makePool(Ref<Object> source, Object& parent, int count);

// The sprites of the balls that the rules know by number. One that a frame doesn't ask for goes back.
class BallLooks {
public:
    struct Look {
        Ref<Sprite> sprite;
        float progress = 0;  // where it is shown, for those of the chain
        bool asked = false;
    };

    BallLooks() = default;
    explicit BallLooks(Pool pool) : pool(pool) {}

    Look& of(int id, float progressAtFirst = 0);
    void returnTheRest();

private:
    Pool pool;
    std::map<int, Look> looks;
};

}  // namespace match::ball_chain
