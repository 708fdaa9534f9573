#include "games/jump/helix_drop/garden.h"

#include "engine/base/smoothing.h"

namespace jump::helix_drop {

void Garden::created() {
    for (const auto& thing : object().children()) heights.push_back(thing->localPosition().y);
}

void Garden::lateFrame() {
    const float lowest = camera->position().y - height * 0.75f;
    for (int i = 0; i < object().childCount(); i++) {
        const Vec3 place = object().child(i).localPosition();
        const float above = wrapped(heights[size_t(i)] - lowest, height);
        object().child(i).setLocalPosition({place.x, lowest + above, place.z});
    }
}

}  // namespace jump::helix_drop
