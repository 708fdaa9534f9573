#pragma once
#include "engine/ui/graphic.h"

// A line through points, seen from the rectangle's pivot, with round joints.
class Polyline : public Graphic {
public:
    Polyline() { touchable = false; }

    std::vector<Vec2> points;
    float width = 10;
    bool closed = false, roundEnds = true;

    void draw(Painter& painter, Bounds2D area) override;
    float overhang() const override { return 1e6f; }
    FIELDS_OF(Graphic, points, width, closed, roundEnds)
};
FIELDS_IN_SOURCE(Polyline)

// The lines between the cells of a board that fills the rectangle.
class GridLines : public Graphic {
public:
    GridLines() { touchable = false; }

    int columns = 2, rows = 2;
    float width = 4;
    float padding = 0;           // gap between cells, which the lines run through the middle of
    std::vector<Color> corners;  // four colours, from the lower left counter-clockwise; none: `color` alone

    void draw(Painter& painter, Bounds2D area) override;
    FIELDS_OF(Graphic, columns, rows, width, padding, corners)
};
FIELDS_IN_SOURCE(GridLines)
