#pragma once
#include "engine/draw/model.h"

namespace runners::colour_gates {

// A door frame with a curtain, which rolls up for whoever has its colour.
class GateLook : public Component {
public:
    Ref<Model> frame, curtain;

    void paint(Color color);
    void open(bool wanted);
    void pass(const Picture& picture);
    FIELDS(frame, curtain)

private:
    bool isOpen = false;
};

}  // namespace runners::colour_gates
