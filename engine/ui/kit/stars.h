#pragma once
#include "engine/ui/image.h"

// Three stars that say how well it went; those that were won pop in one after the other.
class Stars : public Component {
public:
    int won = 3;
    Color missing = {0.83f, 0.88f, 0.94f, 1};

    void set(int stars) { won = stars; }
    void enabled() override;
    void lateFrame() override;
    FIELDS(won, missing, set)
};
