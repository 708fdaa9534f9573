#include "engine/draw/world_text.h"

FIELDS_HERE(WorldText)

void WorldText::layOut() const {
    layout.set(text,
               {.font = font,
                .size = size,
                .color = color,
                .align = align,
                .vertical = vertical,
                .lineSpacing = lineSpacing,
                .wrap = width > 0,
                .outline = outline,
                .outlineColor = outlineColor},
               {width, 0});
}

void WorldText::paint(Painter& painter) {
    if (text.empty() || color.a <= 0) return;
    layOut();
    painter.setPlace(object().matrix() * Mat4(Vec4(1 / pixelsPerUnit, 0, 0, 0),
                                              Vec4(0, 1 / pixelsPerUnit, 0, 0), Vec4(0, 0, 1, 0),
                                              Vec4(0, 0, 0, 1)));
    painter.text(layout);
}

Bounds WorldText::localBounds() const {
    layOut();
    Vec2 full = layout.size() / pixelsPerUnit;
    Vec2 room(width / pixelsPerUnit, 0);
    auto start = [](int place, float room, float full) {
        return place == 0 ? -room / 2 : place == 1 ? -full / 2 : room / 2 - full;
    };
    Vec2 low(start(int(align), room.x, full.x), start(2 - int(vertical), 0, full.y));
    return {deep(low), deep(low + full)};
}
