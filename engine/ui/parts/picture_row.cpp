/*
 * Draws pictures in a centred line, scaled down together when the rectangle is too small; an even
 * number has no middle one to enlarge.
 */
#include "engine/ui/parts/picture_row.h"

void PictureRow::draw(Painter& painter, Bounds2D area) {
    int count = int(pictures.size());
    if (!count) return;
    // Narrow rows shrink.
    float needed = size * float(count - 1 + (count % 2 ? grow : 1)) + spacing * float(count - 1);
    // Three pictures at the default sizes need 190 * 3.18 + 160 = 764.2, so a width of 382.1
    // halves everything if the height suffices.
    float scale = std::min({1.0f, area.size().x / needed, area.size().y / (size * grow)});
    float at = area.center().x - needed * scale / 2;
    for (int i = 0; i < count; i++) {
        float each = size * scale * (count % 2 && i == count / 2 ? grow : 1);
        painter.picture(pictures[i], Bounds2D::around({at + each / 2, area.center().y}, Vec2(each)), {color});
        at += each + spacing * scale;
    }
}
