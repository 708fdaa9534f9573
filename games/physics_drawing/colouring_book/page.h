#pragma once
// A picture to colour, made of plain shapes. What lies in front cuts away what lies behind it, so that a tap
// fills exactly what the child sees between the lines.
#include "engine/base/color.h"
#include "engine/base/json.h"
#include "engine/world/content.h"

namespace physics_drawing::colouring_book {

// Measures are pixels, 100 a unit, and y points up.
struct Shape {
    std::string name;

    // One of these, by its size or its points.
    Vec2 ellipse{0}, box{0}, heart{0}, leaf{0}, drop{0}, star{0};  // a leaf has two tips, a drop one
    std::vector<Vec2> polygon, way;                                // a way is a line as thick as `width`
    float width = 40;
    std::optional<float> endWidth;
    bool smooth = false;  // curved through its points
    float round = 0;      // the radius of its corners
    int tips = 5;         // of a star
    float inner = 0.5f;   // how far in it goes between them

    Vec2 at{0};
    float turn = 0;
    std::vector<Shape> with, without;  // belong to it, or are cut out of it, seen from its middle

    // More than once, each a part of its own unless they are joined.
    bool both = false;         // on the other side of the page as well
    std::vector<Vec2> places;  // moved there
    int around = 0;            // so many, in a ring about this point
    Vec2 about{0};
    bool joined = false;

    std::optional<Color> color;

    RECORD(name, ellipse, box, heart, leaf, drop, star, polygon, way, width, endWidth, smooth, round, tips,
           inner, at, turn, with, without, both, places, around, about, joined, color)
};

// Written as a list of names, each with its shape, from the back to the front.
struct Parts : std::vector<Shape> {};

struct Sketch {
    std::string name;
    Parts parts;             // to be coloured
    std::vector<Shape> ink;  // eyes, mouths and whiskers
    RECORD(name, parts, ink)
};

using Outline = std::vector<Vec2>;

// As much of a part as can be seen, in units.
struct Region {
    std::string name;
    std::vector<Outline> borders;  // around it, and around its holes
    Color color;
    Outline outline() const;  // all of them as one, for colliders and convexPieces()
};

std::vector<Region> regionsOf(const Sketch& sketch);
std::vector<Region> inkOf(const Sketch& sketch);

constexpr Vec2 pageSize{12.6f, 8};

}  // namespace physics_drawing::colouring_book

template <>
struct FieldType<physics_drawing::colouring_book::Parts> {
    using Parts = physics_drawing::colouring_book::Parts;
    static void read(Parts& field, const Node& node, ContentReader& reader) {
        if (!node.isMap()) reader.fail(node, "expected parts by their names");
        for (const auto& [name, shape] : node.entries) {
            FieldType<Parts::value_type>::read(field.emplace_back(), shape, reader);
            field.back().name = name;
        }
    }
    static void copy(Parts& to, const Parts& from, const CopyMap&) { to = from; }
};
