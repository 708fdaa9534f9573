#pragma once
#include "engine/world/world.h"

namespace jump::free_flight {

// Follows the aeroplane with the camera on its pivot, and turns where it flies: never over, and only a little
// up and down, or children get dizzy.
class AutoCam : public Component {
public:
    Ref<Object> target, pivot;
    float turnSpeed = 2;  // each second
    float ahead = 0;      // 0: the camera looks at the aeroplane, 1: where it flies

    void look();

    void lateFrame() override;
    FIELDS(target, pivot, turnSpeed)

private:
    std::optional<Vec3> before;
};

}  // namespace jump::free_flight
