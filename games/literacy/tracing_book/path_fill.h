#pragma once
// How the finger's place becomes the fill of one piece of a stroke. Places are in the stroke font's units.
#include "games/literacy/stroke_font/stroke_font.h"

namespace literacy::tracing_book {

enum class FillMethod { Radial, Linear, Point };
enum class ShapeType { Horizontal, Vertical };

struct PathFill {
    PathFill() = default;
    explicit PathFill(const stroke_font::Piece& piece);

    FillMethod fillMethod = FillMethod::Radial;
    Vec2 position{0}, size{1};  // its rectangle; an ellipse fills it
    float rotation = 0;
    float completeOffset = 0.85f;  // the fill at which it counts as done
    float whole = 1;               // and at which all of it has ink: a half circle's is 0.5

    // Linear
    ShapeType type = ShapeType::Vertical;  // which side is its length
    float offset = 90;
    bool flip = false;

    // Radial
    enum class Origin { bottom, right, top, left } origin = Origin::bottom;
    bool clockwise = true;
    float radialAngleOffset = 0;
    bool quarterRestriction = true;

    static constexpr float firstQuarter = 90;
    // Nothing when the finger is ahead of `targetQuarter`, which grows as it goes round.
    std::optional<float> amountAt(Vec2 pointer, float& targetQuarter) const;

private:
    float linear(Vec2 pointer) const;
    std::optional<float> radial(Vec2 pointer, float& targetQuarter) const;
};

}  // namespace literacy::tracing_book
