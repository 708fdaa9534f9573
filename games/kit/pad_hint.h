#pragma once
// In a headset: shows a child who does not know it yet what steers this game, the gamepad's cross or its
// stick (ui/pad-hint). It goes with the first push, and comes back when none follows for a while.
#include "engine/world/component.h"

class PadHint : public Component {
public:
    float waitFirst = 1.5f, returnAfter = 12;  // seconds without a push
    Ref<Object> look;
    Ref<Object> stick;  // on where the stick steers, and not the cross

    void frame() override;
    FIELDS(waitFirst, returnAfter, look, stick)

private:
    float idle = 0;
};
