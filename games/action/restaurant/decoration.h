#pragma once
#include "engine/world/component.h"

namespace action::restaurant {

// Money that was earned or lost: it grows, rises and is gone.
class RK_WorldTextController : public Component {
public:
    void frame() override;
    FIELDS()

private:
    float time = 0;  // since it is as large as it gets
};

// A model's picture that glides on for ever.
class RK_TextureScroller : public Component {
public:
    float damper = 5;  // lengths of the picture in a second

    void lateFrame() override;
    FIELDS(damper)

private:
    float offset = 0;
};

}  // namespace action::restaurant
