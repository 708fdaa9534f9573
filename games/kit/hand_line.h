#pragma once
// On a HintHand that shows how to draw: a line in the world that grows behind its fingertip.
//
//     - Shown: {Line: {color: FFFFFF90, width: 0.4}}
//     …
//         - Hand: {use: ui/hint-hand, HandLine: {line: Shown}}
#include "engine/draw/line.h"

class HandLine : public Component {
public:
    Ref<Line> line;

    void lateFrame() override;
    void disabled() override;
    FIELDS(line)
};
