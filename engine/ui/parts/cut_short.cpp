/*
 * Cuts a label's text letter by letter until it fits the room inside the padding, and does so
 * again only when the text or the room has changed.
 */
#include "engine/ui/parts/cut_short.h"

#include "engine/base/text.h"

void CutShort::lateFrame() {
    const Vec4 edges = label->padding;
    const Vec2 now = object().rectangle()->size() - Vec2(edges.x + edges.z, edges.y + edges.w);
    if (label->text == shown && now == room) return;
    // A text other than the one shown last came from outside; after a mere resize the whole text
    // is kept, so it can grow back.
    if (label->text != shown) whole = label->text;
    room = now;

    const float size = std::exchange(label->size, label->smallest > 0 ? label->smallest : label->size);
    label->text = whole;
    constexpr int longest = 60;  // letters; no label has room for more, and each try costs a layout
    for (int kept = std::min(textLength(whole) - 1, longest); kept > 0 && !fits(); kept--)
        label->text = subText(whole, 0, kept) + "…";
    label->size = size;
    shown = label->text;
}

bool CutShort::fits() const {
    return label->wrap ? label->preferredHeight(room.x) <= room.y : label->preferredWidth() <= room.x;
}
