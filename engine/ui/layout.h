#pragma once
// Rows, columns and grids. They place their shown children before each drawing, and layOutNow() does so at
// once.
#include "engine/ui/graphic.h"

// What sizes or places rectangles before each drawing.
class Arranger {
public:
    virtual bool arranges() const { return true; }
    virtual void spread() {}   // gives its children their widths, the outer ones first
    virtual void arrange() {}  // then the inner ones first

protected:
    ~Arranger() = default;
    void join(Component& self);  // at every showing
};

class Layout : public Component, public Arranger {
public:
    static constexpr bool onRectangle = true;

    Vec4 padding{0};   // left, bottom, right, top
    Vec2 align{0.5f};  // where the children stand in what is left over: 0 left and bottom, 1 right and top
    bool growX = false, growY = false;  // its own rectangle becomes as large as its children need

    void enabled() override { join(*this); }
    FIELDS(padding, align, growX, growY)

protected:
    std::vector<Rectangle*> shownChildren() const;
    Bounds2D inside() const;
    void grow(Vec2 needed) const;  // needed inside the padding
};
FIELDS_IN_SOURCE(Layout)

// Children in a line.
class LineLayout : public Layout {
public:
    float spacing = 0;
    bool even = false;     // the children share the line's length
    bool stretch = false;  // and become as wide as the line

    void spread() override;
    void arrange() override;
    FIELDS_OF(Layout, spacing, even, stretch)

protected:
    virtual int along() const = 0;  // 0: x, 1: y
};
FIELDS_IN_SOURCE(LineLayout)

// Side by side, from the left.
class Row : public LineLayout {
    int along() const override { return 0; }

public:
    FIELDS_OF(LineLayout)
};
FIELDS_IN_SOURCE(Row)

// One below the other, from the top.
class Column : public LineLayout {
    int along() const override { return 1; }

public:
    FIELDS_OF(LineLayout)
};
FIELDS_IN_SOURCE(Column)

// Cells of one size, line by line.
class Grid : public Layout {
public:
    Vec2 cell{100};
    Vec2 spacing{0};
    int columns = 0, rows = 0;  // a fixed number of one of them; 0: as many as fit
    bool downFirst = false;     // fills column by column
    bool fromBottom = false;    // starts with the lowest line

    void arrange() override;
    FIELDS_OF(Layout, cell, spacing, columns, rows, downFirst, fromBottom)
};
FIELDS_IN_SOURCE(Grid)

// Keeps its rectangle inside the part of the screen that no notch or rounded corner covers.
class SafeArea : public Component, public Arranger {
public:
    static constexpr bool onRectangle = true;

    bool left = true, bottom = true, right = true, top = true;

    void enabled() override { join(*this); }
    void spread() override;
    FIELDS(left, bottom, right, top)
};
FIELDS_IN_SOURCE(SafeArea)

// As large as its whole canvas, wherever it hangs: backgrounds and veils.
class WholeCanvas : public Component, public Arranger {
public:
    static constexpr bool onRectangle = true;

    void enabled() override { join(*this); }
    void spread() override;
    FIELDS()
};
FIELDS_IN_SOURCE(WholeCanvas)

// Everything at and below this object, so that sizes and places can be read at once.
void layOutNow(Object& object);
