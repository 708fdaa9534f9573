#pragma once
// Pages behind coloured glasses: nothing on them is for one eye alone, and both shall get exactly the same.
#include "engine/draw/eyes.h"

// What lies below it, short of a TrueColors, is drawn in clear greys up to white while the eyes are kept
// apart.
class InGreys : public Component {
public:
    static constexpr unsigned char role = 105;
    FIELDS()
};
FIELDS_IN_SOURCE(InGreys)

bool isInGreys(const Component& visible);
void drawInGreys(bool on);  // what painters get from now on
