#pragma once
#include "engine/ui/image.h"

// Three stars that say how well it went; those that were won pop in one after the other.
class Stars : public Component {
public:
    int won = 3;
    Color missing = {0.85f, 0.9f, 0.96f, 0.9f};

    void set(int stars) { won = stars; }
    void enabled() override;
    void lateFrame() override;
    FIELDS(won, missing, set)
};
