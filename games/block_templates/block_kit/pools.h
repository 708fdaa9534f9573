#pragma once
// The engine's pools as these puzzles use them: a copy keeps what was done to it, and waits under one holder.
//
//     Pool tiles = makePool(tileTemplate, 1, CreatePoolContainer(object()));
//     Ref<Object> tile = tiles.takeUnder(board);
#include "engine/world/pool.h"

namespace block_templates {

enum class PoolBehaviour { switchOff, groupOpacity };  // how a waiting copy is hidden

Pool makePool(Ref<Object> source, int initialSize, Ref<Object> parent,
              PoolBehaviour behaviour = PoolBehaviour::switchOff);
Ref<Object> CreatePoolContainer(Object& containerParent, std::string name = "pool_container");
void ReturnObjectToPool(Object& object);  // whichever pool it came from
void ReturnChildObjectsToPool(Object& parent);

// An empty rectangle in the middle of its parent.
Ref<Object> makeRectangle(std::string name, Object& parent, Vec2 size = Vec2(0));
void stretchOverParent(Object& object);

}  // namespace block_templates
