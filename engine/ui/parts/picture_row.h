#pragma once
#include "engine/ui/image.h"

// Pictures side by side in its rectangle, the middle one a little larger.
class PictureRow : public Graphic {
public:
    PictureRow() { touchable = false; }

    std::vector<Picture> pictures;
    float size = 190;
    float grow = 1.18f;  // of the middle one
    float spacing = 80;

    void draw(Painter& painter, Bounds2D area) override;
    FIELDS_OF(Graphic, pictures, size, grow, spacing)
};
