#pragma once
#include "engine/ui/image.h"

// Three stars that say how well it went; those that were won pop in one after the other. Where nobody rates
// it, they keep their own pictures, which only say that it went well.
class Stars : public Component {
public:
    int won = -1;  // −1: not rated
    Picture star, missing;

    void set(int stars) { won = stars; }
    void enabled() override;
    void lateFrame() override;
    FIELDS(won, star, missing, set)
};
