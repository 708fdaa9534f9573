/*
 * Turns a character's strokes into numbered points and tells from the numbers a finger passed
 * which stroke it wrote. The constructor sets the ends of strokes first, then corners, then places
 * along the way, and derives each stroke's order once the points are final. The model strokes are
 * read with the same press and pass lookups that serve a finger, so comparing two lists of numbers
 * is enough. Finished strokes are marked in the parts, which also decide what may be written next.
 * The smoothing of finished ink stands apart and uses none of this.
 */
#include "games/literacy/letter_tracing/traced_letter.h"

namespace literacy::letter_tracing {
using namespace stroke_font;

namespace {
constexpr float passReach = 25, pressReach = 40, areaReach = 30;
constexpr float sameEnd = 32;      // ends of strokes nearer than this share a point
constexpr float pointRoom = 48;    // between any other two
constexpr float pointStep = 75;    // along a stroke
constexpr float cornerAngle = 45;  // degrees
constexpr float wayStep = 4;
constexpr size_t mostControlPoints = 60;  // the curve costs the cube of their number

// Looks at inner places of the way and keeps those where the direction turns by more than 45
// degrees: a right angle is a corner, a bend of 30 degrees is not.
std::vector<Vec2> cornersOf(const Stroke& stroke) {
    const auto way = wayOf(stroke);
    std::vector<Vec2> corners;
    for (size_t i = 1; i + 1 < way.size(); i++)
        if (std::abs(signedAngle(way[i] - way[i - 1], way[i + 1] - way[i])) > cornerAngle)
            corners.push_back(way[i]);
    return corners;
}
}  // namespace

TracedLetter::TracedLetter(const Letter& letter) {
    for (const Stroke& stroke : letter.strokes) {
        parts.push_back({.priority = int(parts.size()) + 1, .way = evenly(wayOf(stroke), wayStep)});
        addEnd(parts.back().way.front(), true, bool(stroke[0].dot));
        addEnd(parts.back().way.back(), false, bool(stroke[0].dot));
    }
    // Corners come before the evenly spaced places, because a point that is already there keeps
    // others 48 units away.
    for (const Stroke& stroke : letter.strokes)
        for (Vec2 corner : cornersOf(stroke)) addIfSure(corner);
    for (const Stroke& stroke : letter.strokes)
        for (const Piece& piece : stroke)
            for (Vec2 place : evenly(piece.points(), pointStep)) addIfSure(place);
    // Has to come last: a point added later could lie on an earlier stroke and change its numbers.
    for (auto& part : parts) part.order = numbersAlong(part.way);
}

// Ends within 32 units merge into one point halfway between: (0, 0) and (20, 0) give (10, 0). The
// merged point stays a mere start as long as no stroke ends there, so a closed ring's point also
// counts when passed.
void TracedLetter::addEnd(Vec2 place, bool start, bool dot) {
    if (const auto* shared = nearest(place, sameEnd, true)) {
        auto& point = points[shared->index - 1];
        point.place = (point.place + place) / 2.0f;
        point.onlyStart &= start;
    } else {
        points.push_back({int(points.size()) + 1, place, dot, start});
    }
}

// A point that some stroke only grazes would make a careful child's success a matter of luck.
void TracedLetter::addIfSure(Vec2 place) {
    if (nearest(place, pointRoom, true)) return;
    // Added on trial, so that numbersAlong sees it, and taken back if a shift of 11 units changes
    // some stroke's numbers. A point 20 units beside a straight stroke is passed exactly, but at
    // 31 units after a shift away it is beyond the reach of 25.
    points.push_back({int(points.size()) + 1, place});
    for (const auto& part : parts) {
        const auto exact = numbersAlong(part.way);
        for (float angle = 0; angle < 360; angle += 45)
            if (numbersAlong(part.way, turned({slack, 0}, angle)) != exact) return points.pop_back();
    }
}

// The reach shrinks to the distance of the best point so far, so the closest one wins where
// reaches overlap. Null means that none is near. The pointer is good until points grows or
// shrinks.
const Alphabet_TracingPoint* TracedLetter::nearest(Vec2 place, float reach, bool startsToo) const {
    const Alphabet_TracingPoint* found = nullptr;
    for (const auto& point : points) {
        const float distance = glm::distance(point.place, place);
        if (distance > reach || (point.onlyStart && !startsToo)) continue;
        reach = distance;
        found = &point;
    }
    return found;
}

const Alphabet_TracingPoint* TracedLetter::pressedAt(Vec2 place) const {
    return nearest(place, pressReach, true);
}

const Alphabet_TracingPoint* TracedLetter::passedAt(Vec2 place) const {
    return nearest(place, passReach, false);
}

bool TracedLetter::onStrokes(Vec2 place) const {
    for (const auto& part : parts)
        for (Vec2 point : part.way)
            if (glm::distance(point, place) <= areaReach) return true;
    return false;
}

// The way must not be empty. A press that misses gives an empty list. Neighbouring repeats are
// dropped, but a return is kept, so a way out and back can read 1, 2, 1.
std::vector<int> TracedLetter::numbersAlong(const std::vector<Vec2>& way, Vec2 beside) const {
    const auto* first = pressedAt(way.front() + beside);
    if (!first) return {};
    std::vector<int> numbers{first->index};
    for (Vec2 place : way) {
        const auto* point = passedAt(place + beside);
        if (point && !point->single_touch && point->index != numbers.back()) numbers.push_back(point->index);
    }
    return numbers;
}

// The whole list must match, so a half, reversed or overlong stroke fails. Strokes already done
// are skipped, which lets two strokes with equal numbers be written one after the other.
bool TracedLetter::accept(const std::vector<int>& numbers) {
    for (auto& part : parts)
        if (!part.succeded && part.order == numbers && PreviousLettersPartsSucceeded(part))
            return part.succeded = true;
    return false;
}

// An open stroke with a single number, such as a dot, does not hold back later ones; it may be
// added at the end.
bool TracedLetter::PreviousLettersPartsSucceeded(const Alphabet_TracingPart& part) const {
    return part.priority == 1 || std::ranges::none_of(parts, [&](const auto& other) {
               return other.priority < part.priority && !other.succeded && other.order.size() != 1;
           });
}

int TracedLetter::nextPart() const {
    const auto open = std::ranges::find(parts, false, &Alphabet_TracingPart::succeded);
    return open == parts.end() ? -1 : int(open - parts.begin());
}

std::vector<Vec2> MakeSmoothCurve(std::vector<Vec2> points, float smoothness) {
    // The index runs from 0 to the last place, so both ends survive: 5001 places are sampled at 0,
    // 84, 169 and so on up to 5000.
    if (points.size() > mostControlPoints) {
        std::vector<Vec2> thinned;
        for (size_t i = 0; i < mostControlPoints; i++)
            thinned.push_back(points[i * (points.size() - 1) / (mostControlPoints - 1)]);
        points = std::move(thinned);
    }
    const size_t count = points.size() * rounded(std::max(smoothness, 1.0f));
    std::vector<Vec2> curve, level;
    for (size_t j = 0; j < count; j++) {
        const float t = count == 1 ? 0 : float(j) / float(count - 1);
        level = points;
        // Blends neighbours in place until one point is left, which is the curve's place at t.
        // Going upwards is needed, as level[i + 1] must still hold its value from the round
        // before.
        for (size_t left = level.size() - 1; left > 0; left--)
            for (size_t i = 0; i < left; i++) level[i] += (level[i + 1] - level[i]) * t;
        curve.push_back(level[0]);
    }
    return curve;
}

}  // namespace literacy::letter_tracing
