#pragma once
// The endless column of tiles and all that hangs in it. Nothing is made during play: five pools take turns.
#include "engine/world/pool.h"
#include "games/theme/climber/pieces.h"

namespace theme::climber {

class Tower : public Component {
public:
    Scribblehop_GameSetting Advance;
    Ref<Object> tile, item, coin, enemy, bullet;  // templates
    Ref<Object> floor;                            // what sinks below it is used again
    int initialSize = 30;                         // of each pool, and of the first column

    void build();
    void grow();  // by one tile, and whatever chance adds to it
    void shoot(Vec3 from);
    Pool& pool(Scribblehop_ObjectType type) { return pools[int(type)]; }

    FIELDS(Advance, tile, item, coin, enemy, bullet, floor, initialSize)

private:
    void GenerateTile(bool isInit);
    void GenerateItem();
    void GenerateCoin();
    void GenerateEnemy();
    Vec3 placeOnTop(float reach) const;

    Pool pools[5];       // by type
    float currentY = 0;  // where the next tile goes
};

}  // namespace theme::climber
