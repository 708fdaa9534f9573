/*
 * Turns the font's strokes into points and sets letters side by side as words. Piece::at finds one
 * place on a piece, points strings several together, and wayOf joins the pieces of a stroke.
 * Widths and heights are measured on these ways, so they include the bulge of an arc.
 */
#include "games/literacy/stroke_font/stroke_font.h"

#include "engine/world/content.h"

namespace literacy::stroke_font {
namespace {
constexpr float arcStep = 7;  // degrees
constexpr float letterGap = 56, capitalHeight = 200;
}  // namespace

Vec2 Piece::at(float part) const {
    if (line) return mix(Vec2(line->x, line->y), Vec2(line->z, line->w), part);
    if (arc) return middle() + radii() * turned({1, 0}, mix(from, to, part));
    return dot.value();
}

Vec2 Piece::middle() const { return arc ? Vec2(arc->x, arc->y) : at(0.5f); }

// A sweep of 0, the default for lines and dots, still gives one step and two points. An arc of 90
// degrees gets ceil(90 / 7) = 13 steps.
std::vector<Vec2> Piece::points(float upTo) const {
    const int steps = std::max(1, int(std::ceil(sweep() * upTo / arcStep)));
    std::vector<Vec2> found;
    for (int i = 0; i <= steps; i++) found.push_back(at(upTo * float(i) / float(steps)));
    return found;
}

float Letter::width() const {
    float right = 0;
    for (const Stroke& stroke : strokes)
        for (Vec2 point : wayOf(stroke)) right = std::max(right, point.x);
    return right;
}

Letter letterOf(char sign) {
    const auto font = loadData<std::vector<Letter>>("stroke_font/font.data");
    for (const Letter& letter : *font)
        if (letter.sign[0] == sign) return letter;
    throw std::runtime_error(std::string("the stroke font has no ") + sign);
}

SetWord::SetWord(std::string_view text) {
    for (char sign : text) {
        letters.push_back(letterOf(sign));
        lefts.push_back(lefts.empty() ? 0 : width + letterGap);
        width = lefts.back() + letters.back().width();
    }
    // Letters 80 and 60 wide have lefts 0 and 136 and a width of 196 by now; this makes them -98
    // and 38.
    for (float& left : lefts) left -= width / 2;
}

Bounds2D SetWord::area() const {
    float bottom = 0, top = 0;
    for (const Letter& letter : letters)
        for (const Stroke& stroke : letter.strokes)
            for (Vec2 point : wayOf(stroke)) bottom = std::min(bottom, point.y), top = std::max(top, point.y);
    return Bounds2D::around({0, (bottom + top) / 2}, {width, std::max(top - bottom, capitalHeight)});
}

// Points within 1 unit of the last one kept are dropped, so joints aren't doubled and a dot
// becomes a single point.
std::vector<Vec2> wayOf(std::span<const Piece> pieces) {
    std::vector<Vec2> way;
    for (const Piece& piece : pieces)
        for (Vec2 point : piece.points())
            if (way.empty() || glm::distance(way.back(), point) > 1) way.push_back(point);
    return way;
}

}  // namespace literacy::stroke_font
