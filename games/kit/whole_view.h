#pragma once
#include "engine/world/component.h"

// On the camera of a game that lies in a plane: also on a narrow screen, a tablet's, it shows all that a wide
// one does, with more above and below.
class WholeView : public Component {
public:
    float size = 5;  // the camera's, on a wide screen

    void lateFrame() override;
    FIELDS(size)
};
