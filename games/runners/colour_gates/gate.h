#pragma once
#include "engine/draw/model.h"

namespace runners::colour_gates {

// A door frame with a curtain, which rolls up before whoever has its colour.
class GateLook : public Component {
public:
    Ref<Model> frame, curtain;

    void paint(Color color);
    void pass(const Picture& picture);
    FIELDS(frame, curtain)
};

}  // namespace runners::colour_gates
