#pragma once
#include "engine/base/json.h"
#include "engine/draw/sprite.h"

namespace shooting::superior_trial {

// On the pool: after each duel the animals move on to another one.
class Pond : public Component {
public:
    struct Look {
        Color water, tiles;
        Ref<Object> things;  // around it
        RECORD(water, tiles, things)
    };
    std::vector<Look> looks;
    std::vector<Ref<Sprite>> tiles;

    static inline int number = 0;

    void created() override;
    FIELDS(looks, tiles)
};

}  // namespace shooting::superior_trial
