#pragma once
// What many levels stand on: blocks of any size, and ground with pits in it.
#include "engine/draw/sprite.h"
#include "engine/physics/collider.h"

namespace physics_drawing {

// A block may have a tiled picture along its top, called Edge.
inline void sizeBlock(Object& block, Vec2 size) {
    block.get<Sprite>()->size = size;
    if (Ref<BoxCollider> box = block.get<BoxCollider>()) box->size = size;
    if (Ref<Object> edge = block.find("Edge")) {
        edge->setLocalPosition(edge->localPosition() + Vec3(0, size.y / 2, 0));
        edge->get<Sprite>()->size.x = size.x;
    }
}

// From side to side, also where the screen is wide. `put(pit, at, size)` puts down each stretch, with or
// without a pit; these come from left to right.
template <class Pit, class Put>
void layGround(const std::vector<Pit>& pits, float height, const Put& put) {
    constexpr float ends = 26, depth = 8, pitDepth = 0.75f;
    float from = -ends;
    auto stretch = [&](const Pit* pit, float to) {
        const float top = pit ? height - pitDepth : height;
        put(pit, Vec2((from + to) / 2, top - depth / 2), Vec2(to - from, depth));
        from = to;
    };
    for (const Pit& pit : pits) {
        stretch(nullptr, pit.at - pit.width / 2);
        stretch(&pit, pit.at + pit.width / 2);
    }
    stretch(nullptr, ends);
}

}  // namespace physics_drawing
