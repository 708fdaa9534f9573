#pragma once
// How letters and digits are written: their strokes in order, as lines and arcs. All that is traced comes
// from here. Units are those of font.data, where a small letter is 100 high.
//
//     for (const Stroke& stroke : letterOf('B').strokes) hand->trace(wayOf(stroke));
#include <optional>
#include <span>

#include "engine/base/json.h"
#include "games/kit/way.h"

namespace literacy::stroke_font {

// One of a line, an arc and a dot.
struct Piece {
    std::optional<Vec4> line, arc;
    std::optional<Vec2> dot;
    float from = 0, to = 0;  // of an arc
    RECORD(line, arc, dot, from, to)

    Vec2 at(float part) const;
    Vec2 middle() const;  // of a line, or of an arc's ellipse
    Vec2 radii() const { return {arc->z, arc->w}; }
    float sweep() const { return std::abs(to - from); }
    std::vector<Vec2> points(float upTo = 1) const;  // two at least
};

using Stroke = std::vector<Piece>;  // from setting the pen down to lifting it

struct Letter {
    std::string sign;
    std::vector<Stroke> strokes;
    RECORD(sign, strokes)

    float width() const;
};

Letter letterOf(char sign);  // throws for a sign that the font lacks

// Letters side by side, with the word's middle at x = 0.
struct SetWord {
    explicit SetWord(std::string_view text);
    std::vector<Letter> letters;
    std::vector<float> lefts;
    float width = 0;

    Bounds2D area() const;  // at least as high as a capital
};

// The pen's whole way, also where it runs back over its own ink.
std::vector<Vec2> wayOf(std::span<const Piece> pieces);

}  // namespace literacy::stroke_font
