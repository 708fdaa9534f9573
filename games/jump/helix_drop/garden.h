#pragma once
#include "engine/world/object.h"

namespace jump::helix_drop {

// The garden around the tower. However deep the ball falls, what leaves the view above comes again below.
class Garden : public Component {
public:
    Ref<Object> camera;
    float height = 96;  // after which it repeats

    void created() override;
    void lateFrame() override;
    FIELDS(camera, height)

private:
    std::vector<float> heights;
};

}  // namespace jump::helix_drop
