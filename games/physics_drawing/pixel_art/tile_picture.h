#pragma once
#include "engine/ui/graphic.h"
#include "games/physics_drawing/pixel_art/tiles.h"

namespace physics_drawing::pixel_art {

// A whole picture on a canvas. What isn't painted yet is pale.
class TilePicture : public Graphic {
public:
    void show(const Tiling& tiling, bool showsProgress);

    void draw(Painter& painter, Bounds2D area) override;
    FIELDS_OF(Graphic)

private:
    std::vector<Painter::Corner> corners;  // in a square of 1, around its middle
    std::vector<uint32_t> numbers;
};

}  // namespace physics_drawing::pixel_art
