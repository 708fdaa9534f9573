#pragma once
#include "engine/draw/drawn.h"

enum class SpriteMode : unsigned char { plain, sliced, tiled };

// A picture in the world, 100 of its pixels a unit.
class Sprite : public Drawn {
public:
    Picture picture;
    Color color = Color::white;
    Vec2 size{0, 0};  // in units, whatever the picture; 0: the picture's own
    SpriteMode mode = SpriteMode::plain;
    bool flipX = false, flipY = false;
    float flash = 0;  // 1: all white

    Bounds2D area() const;  // of its rectangle around the pivot
    void paint(Painter& painter) override;
    Color tint() const override { return color; }
    Bounds localBounds() const override;

    FIELDS_OF(Drawn, picture, color, size, mode, flipX, flipY, flash)
};
FIELDS_IN_SOURCE(Sprite)
