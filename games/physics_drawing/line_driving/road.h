#pragma once
#include "games/kit/drawn_stroke.h"

namespace physics_drawing::line_driving {

// Draws the road before the car: strokes that the wheels roll on.
class LD_LineCreation : public StrokePen {
public:
    FIELDS_OF(StrokePen)

protected:
    bool mayBegin() override { return timeScale() > 0; }
    void grown() override;
};

}  // namespace physics_drawing::line_driving
