/*
 * Derives a rectangle's full size and its object's local place from anchors, pivot, offset and
 * size delta. Setters change these inputs and then settle the rectangle, parents before children,
 * since a child measures against its parent's new size.
 */
#include "engine/world/rectangle.h"

FIELDS_HERE(Rectangle)

Vec2 Rectangle::anchorPoint() const {
    const Object* parent = object().parent().get();
    if (!parent || !parent->rectangle()) return Vec2(0);
    const Rectangle& frame = *parent->rectangle();
    // In a parent 200 wide with a centred pivot, anchors 0 and 1 and an own pivot of 0.25 give
    // -100 + 50 = -50.
    return frame.area().min + glm::mix(anchorLow, anchorHigh, pivotPoint) * frame.size();
}

void Rectangle::refresh() {
    settle();
    for (Object* child : object().below)
        if (child->rect) child->rect->refresh();
}

void Rectangle::settle() {
    Object& mine = object();
    const Object* parent = mine.above;
    Vec2 frame = parent && parent->rect ? parent->rect->fullSize : Vec2(0);
    // Anchors 0 and 1 in a width of 200 with a delta of -20 give 180.
    fullSize = (anchorHigh - anchorLow) * frame + delta;
    Vec2 place = anchorPoint() + anchored;
    if (flat(mine.localPlace) != place) {
        mine.localPlace = deep(place, mine.localPlace.z);
        mine.poseChanged();
    }
}

// The reverse of settle: without it the next refresh would move the object back.
void Rectangle::follow(Vec3 localPosition) { anchored = flat(localPosition) - anchorPoint(); }

void Rectangle::setAnchors(Vec2 min, Vec2 max) {
    anchorLow = min;
    anchorHigh = max;
    refresh();
}

void Rectangle::setPivot(Vec2 pivot) {
    pivotPoint = pivot;
    refresh();
}

void Rectangle::setAnchoredPosition(Vec2 position) {
    anchored = position;
    settle();  // its children move with it
}

void Rectangle::setSizeDelta(Vec2 size) {
    if (delta == size) return;
    delta = size;
    refresh();
}

// The anchored part stays as it is: going from 180 to 150 turns a delta of -20 into -50.
void Rectangle::setSize(Vec2 size) { setSizeDelta(delta + size - fullSize); }

void Rectangle::setOffsets(Vec2 min, Vec2 max) {
    delta = max - min;
    anchored = min + delta * pivotPoint;
    refresh();
}

Bounds2D Rectangle::worldArea() const {
    Bounds2D own = area();
    // All four corners are needed, as the object may be turned.
    Bounds box;
    for (Vec2 corner : {own.min, own.max, Vec2(own.min.x, own.max.y), Vec2(own.max.x, own.min.y)})
        box.add(object().toWorld(deep(corner)));
    return {flat(box.min), flat(box.max)};
}

bool Rectangle::contains(Vec3 worldPoint) const {
    return area().contains(flat(object().toLocal(worldPoint)));
}
