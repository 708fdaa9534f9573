#pragma once
#include "engine/draw/drawn.h"

// A line through points with round ends and joints.
class Line : public Drawn {
public:
    std::vector<Vec3> points;
    float width = 0.1f;
    std::optional<float> endWidth;
    Color color = Color::white;
    std::optional<Color> endColor;
    Gradient colors;
    bool closed = false, round = true;
    bool inWorld = false;  // its points are places in the world, wherever its object is
    Picture picture;       // drawn along it, once or again every `repeat` units
    float repeat = 0;

    void paint(Painter& painter) override;
    Color tint() const override { return color; }
    Bounds localBounds() const override;
    Bounds bounds() const override;

    FIELDS_OF(Drawn, points, width, endWidth, color, endColor, colors, closed, round, inWorld, picture,
              repeat)

private:
    void paintPicture(Painter& painter) const;
};
FIELDS_IN_SOURCE(Line)

// The way that its object took in the last seconds.
class Trail : public Drawn {
public:
    float seconds = 0.5f;
    float width = 0.2f;
    std::optional<float> endWidth = 0.0f;
    Color color = Color::white;
    std::optional<Color> endColor;
    float step = 0.05f;  // units between its points

    void clear() { way.clear(); }
    bool empty() const { return way.empty(); }

    void enabled() override { clear(); }
    void lateFrame() override;
    void paint(Painter& painter) override;
    Color tint() const override { return color; }
    Bounds localBounds() const override { return {}; }
    Bounds bounds() const override;

    FIELDS_OF(Drawn, seconds, width, endWidth, color, endColor, step, clear)

private:
    struct Point {
        Vec3 place;
        float age;
    };
    std::vector<Point> way;  // the newest last
};
FIELDS_IN_SOURCE(Trail)
