#include "engine/draw/sprite.h"

FIELDS_HERE(Sprite)

Bounds2D Sprite::area() const {
    Vec2 full = size == Vec2(0) ? picture.worldSize() : size;
    Vec2 pivot = picture.pivot();
    if (flipX) pivot.x = 1 - pivot.x;
    if (flipY) pivot.y = 1 - pivot.y;
    return {-pivot * full, (Vec2(1) - pivot) * full};
}

Bounds Sprite::localBounds() const {
    Bounds2D mine = area();
    return {deep(mine.min), deep(mine.max)};
}

void Sprite::paint(Painter& painter) {
    if (!picture || color.a <= 0) return;
    PictureLook look{color, flash, flipX, flipY};
    if (mode == SpriteMode::sliced) painter.sliced(picture, area(), look, 1 / pixelsPerUnit);
    else if (mode == SpriteMode::tiled) painter.tiled(picture, area(), look, 1 / pixelsPerUnit);
    else painter.picture(picture, area(), look);
}
