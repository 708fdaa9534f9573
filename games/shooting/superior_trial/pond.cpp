/*
 * Gives the pool one of its looks on creation; number, shared by all ponds, wraps around the list.
 */
#include "games/shooting/superior_trial/pond.h"

namespace shooting::superior_trial {

void Pond::created() {
    const Look& look = looks[number % looks.size()];
    findObject("Water")->get<Sprite>()->color = look.water;
    for (const Ref<Sprite>& sprite : tiles) sprite->color = look.tiles;
    look.things->setOn(true);
}

}  // namespace shooting::superior_trial
