#pragma once
// Thorns on both walls come down past the player, and grow anew further up; now and then something good is
// between them.
#include "games/jump/watch_out_thorns/growth.h"
#include "games/kit/kit_game.h"

namespace jump::watch_out_thorns {

// All of them are its children.
class WOTSpikeSpawner : public Component {
public:
    Ref<Object> thorn;                    // a template
    int count = 10;                       // of thorns: they fill the view and a little more
    std::vector<Ref<Object>> BonusItems;  // used in turn; the first ones stand before the first thorn
    float startingPos = 15;               // of the first thorn
    float wall = 1;                       // from the middle to the thorns on each side
    float speed = -2.6f;                  // units a second

    void created() override;
    void frame() override;
    FIELDS(thorn, count, BonusItems, startingPos, wall, speed)

private:
    void grow(Object& spike, Growth::Step step);
    void placeBonus();

    Growth growth;
    std::vector<Ref<Object>> obstacles;
    Ref<KitGame> game;
    Ref<Object> lastObject;
    int nextBonus = 0;
};

// A tiled picture that comes down with them, and begins anew after each `period`.
class WOTObjectScrolling : public Component {
public:
    float scrollSpeed = 2.6f, period = 8;

    void created() override;
    void frame() override;
    FIELDS(scrollSpeed, period)

private:
    Ref<KitGame> game;
    float start = 0, way = 0;
};

}  // namespace jump::watch_out_thorns
