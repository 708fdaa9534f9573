#pragma once
#include "engine/world/object.h"

// The rectangle of a UI object: tied to its parent's rectangle by anchors, y up, in canvas units.
class Rectangle : public Component {
public:
    // The part of the parent's rectangle that it is tied to, 0..1 from the lower left. Changing anchors or
    // pivot keeps the offsets, so the rectangle moves.
    Vec2 anchorMin() const { return anchorLow; }
    Vec2 anchorMax() const { return anchorHigh; }
    void setAnchors(Vec2 min, Vec2 max);
    Vec2 pivot() const { return pivotPoint; }
    void setPivot(Vec2 pivot);

    // The pivot's place as seen from the anchors.
    Vec2 anchoredPosition() const { return anchored; }
    void setAnchoredPosition(Vec2 position);
    // How much larger than the anchored part it is.
    Vec2 sizeDelta() const { return delta; }
    void setSizeDelta(Vec2 delta);

    Vec2 size() const { return fullSize; }
    void setSize(Vec2 size);  // whatever the anchors
    float width() const { return fullSize.x; }
    float height() const { return fullSize.y; }
    void setWidth(float width) { setSize({width, fullSize.y}); }
    void setHeight(float height) { setSize({fullSize.x, height}); }

    // Distances of the lower left and upper right corner from their anchors.
    Vec2 offsetMin() const { return anchored - delta * pivotPoint; }
    Vec2 offsetMax() const { return anchored + delta * (Vec2(1) - pivotPoint); }
    void setOffsets(Vec2 min, Vec2 max);

    Bounds2D area() const { return {-pivotPoint * fullSize, (Vec2(1) - pivotPoint) * fullSize}; }  // local
    Bounds2D worldArea() const;  // the box around its corners
    bool contains(Vec3 worldPoint) const;

    void fieldsWritten() override { refresh(); }
    void refresh();

    FIELDS(anchorLow, anchorHigh, pivotPoint, anchored, delta)

private:
    friend class Object;
    Vec2 anchorPoint() const;
    void settle();
    void follow(Vec3 localPosition);  // its object was moved directly

    Vec2 anchorLow{0.5f}, anchorHigh{0.5f}, pivotPoint{0.5f};
    Vec2 anchored{0}, delta{100};
    Vec2 fullSize{100};
};
FIELDS_IN_SOURCE(Rectangle)
