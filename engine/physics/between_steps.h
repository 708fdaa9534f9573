#pragma once
#include "engine/physics/body.h"
#include "engine/physics/body3d.h"

// On a child of a body, its looks: shows them where the body is by now. Bodies themselves move only with each
// step, so whatever keeps pace with the camera would tremble.
class BetweenSteps : public Component {
public:
    static constexpr int startOrder = -10;  // cameras follow afterwards

    void created() override;
    void lateFrame() override;
    FIELDS()

private:
    Ref<Body3D> body;
    Ref<Body> flatBody;  // or this one
    Vec3 rest{0};
};
FIELDS_IN_SOURCE(BetweenSteps)
