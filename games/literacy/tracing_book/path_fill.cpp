/*
 * Turns the finger's place into the share of a piece that gets ink. The constructor chooses
 * between point, line and arc and derives the geometry from the piece; amountAt then only reads
 * it. The progress round an arc lives in the caller's targetQuarter, which has to be kept from one
 * call to the next.
 */
#include "games/literacy/tracing_book/path_fill.h"

namespace literacy::tracing_book {
namespace {
constexpr float smallestBow = 30;  // radius: a finger can't be asked to go neatly round a smaller hook
constexpr float nearEnough = 18;   // to the end of a short piece
}  // namespace

PathFill::PathFill(const stroke_font::Piece& piece) : position(piece.middle()) {
    if (piece.dot) {
        fillMethod = FillMethod::Point;
        return;
    }
    // Short pieces are done earlier: one of 60 units at 1 - 18/60 = 0.7. From 120 units on the
    // usual 0.85 stands.
    completeOffset = std::min(completeOffset, 1 - nearEnough / lengthOf(piece.points()));
    if (piece.line) {
        fillMethod = FillMethod::Linear;
        const Vec2 way = piece.at(1) - piece.at(0);
        size.y = glm::length(way);
        rotation = signedAngle(Vec2(1, 0), way) + offset;
    } else {
        size = piece.radii() * 2.0f;
        clockwise = piece.to < piece.from;
        whole = piece.sweep() / 360;
        // Amounts on an arc are parts of a full turn, so a half circle is done at 0.85 * 0.5 =
        // 0.425.
        completeOffset *= whole;
        quarterRestriction = std::max(piece.radii().x, piece.radii().y) > smallestBow;

        // The last quarter that the pen has passed where the arc begins.
        const float quarter = clockwise ? std::ceil(piece.from / 90) : std::floor(piece.from / 90);
        // An arc from 100 degrees, drawn clockwise, has last passed 180: its origin is left and
        // its offset 80. Drawn the other way it has passed 90: top, and 10.
        origin = Origin(int(wrapped(quarter + 1, 4)));
        radialAngleOffset = std::abs(piece.from - quarter * 90);
    }
}

std::optional<float> PathFill::amountAt(Vec2 pointer, float& targetQuarter) const {
    if (fillMethod == FillMethod::Point) return 1;
    return fillMethod == FillMethod::Linear ? linear(pointer) : radial(pointer, targetQuarter);
}

float PathFill::linear(Vec2 pointer) const {
    const Vec2 along = turned({1, 0}, rotation - offset);
    const Vec2 half =
        type == ShapeType::Vertical ? along * size.y / 2.0f : Vec2(along.y, along.x) * size.x / 2.0f;
    Vec2 start = position - half, end = position + half;
    if (flip) std::swap(start, end);
    // Held within the box between the ends. On a line from (0, 0) to (0, 100) a finger at (30, 40)
    // counts as (0, 40), which gives 0.4.
    const Vec2 clickPostion = glm::clamp(pointer, glm::min(start, end), glm::max(start, end));
    return glm::distance(start, clickPostion) / glm::distance(start, end);
}

std::optional<float> PathFill::radial(Vec2 pointer, float& targetQuarter) const {
    const Vec2 direction = (pointer - position) / size;
    const float clockWiseSign = clockwise ? 1 : -1;
    const float angleOffsets[] = {0, clockWiseSign * 90, -180, clockWiseSign * -90};

    // Measured from the origin in the direction of drawing; taking off the offset below makes it 0
    // where the arc begins.
    float angle = degrees(std::atan2(-clockWiseSign * direction.x, -direction.y)) + angleOffsets[int(origin)];
    if (angle < 0) angle += 360;
    angle = std::clamp(angle, 0.0f, 360.0f) - radialAngleOffset;

    if (quarterRestriction) {
        // The finger can't skip ahead: with a target of 90, an angle of 100 gives nothing, while
        // 60 is past the half and moves the target to 180. Going back to 30 then sets it to 90
        // again.
        if (angle < 0 || angle > targetQuarter) return {};
        if (angle >= targetQuarter / 2) targetQuarter = std::min(targetQuarter + 90, 360.0f);
        else if (angle < 45) targetQuarter = firstQuarter;
    }
    return std::abs(angle / 360);
}

}  // namespace literacy::tracing_book
