#pragma once
// The land beside the drums. It is set up far ahead, out of their way, and changes from region to region.
#include "engine/draw/model.h"
#include "games/jump/charge_jump/route.h"

namespace jump::charge_jump {

struct Region {
    std::vector<Ref<Object>> sights, plants;  // large and small things
    Color grass;
    RECORD(sights, plants, grass)
};

class Steppe : public Component {
public:
    std::vector<Region> regions;
    Ref<Object> ground;  // stays under the doll
    Ref<Model> grass;

    void reach(Route& route, int stop);
    FIELDS(regions, ground, grass)

private:
    void setUp(Route& route, int stop, const std::vector<Ref<Object>>& among, float radius);

    struct Thing {
        Ref<Object> object;
        Vec2 place;
        float radius;
        int stop;
    };
    std::vector<Thing> things;
    int done = -3;  // stops whose surroundings are set up
};

}  // namespace jump::charge_jump
