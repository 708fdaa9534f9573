#pragma once
// How a picture's parts and lines are drawn, on the page and in the album.
#include "engine/draw/drawn.h"
#include "engine/ui/graphic.h"
#include "games/physics_drawing/colouring_book/page.h"

namespace physics_drawing::colouring_book {

struct Filling {
    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> numbers;

    Filling() = default;
    explicit Filling(const Outline& outline, Color color = Color::white);
};

// One area between the lines. Its colour eases to the one that the child gave it.
class DrawingAndColoring_ShapePart : public Drawn {
public:
    static constexpr float colorLerpSpeed = 7;
    Color color, targetColor;
    int initialSortingOrder = 0;

    void show(const Region& region);
    bool settled() const { return color == targetColor; }

    void frame() override;
    void paint(Painter& painter) override;
    Color tint() const override { return color; }
    Bounds localBounds() const override { return box; }
    FIELDS_OF(Drawn)

private:
    Filling filling;
    Bounds box;
};

class PageLines {
public:
    PageLines() = default;
    PageLines(const Sketch& sketch, const std::vector<Region>& regions, float width);
    void paint(Painter& painter) const;

private:
    using Points = std::vector<Painter::LinePoint>;
    struct Ink {
        Filling filling;
        std::vector<Points> rims;
    };
    std::vector<Points> borders;
    std::vector<Ink> marks;
};

// They lie above all that is painted.
class Contours : public Drawn {
public:
    PageLines lines;

    void paint(Painter& painter) override { lines.paint(painter); }
    Bounds localBounds() const override { return {deep(-pageSize / 2.0f), deep(pageSize / 2.0f)}; }
    FIELDS_OF(Drawn)
};

class Thumbnail : public Graphic {
public:
    PageLines lines;

    void draw(Painter& painter, Bounds2D area) override;
    FIELDS_OF(Graphic)
};

}  // namespace physics_drawing::colouring_book
