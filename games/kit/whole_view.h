#pragma once
#include "engine/world/component.h"

// On a game's camera: also on a narrow screen, a tablet's, it shows all that a wide
// one does, with more above and below.
class WholeView : public Component {
public:
    float size = 5;          // the camera's, on a wide screen
    float fieldOfView = 60;  // the same for one with perspective

    void started() override { lateFrame(); }  // a game that begins at once measures the view
    void lateFrame() override;
    FIELDS(size, fieldOfView)
};
