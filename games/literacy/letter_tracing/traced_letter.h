#pragma once
// One character of the board and its rules, without a screen: a stroke is known by the numbered points that
// it passes, in their order. Places are in the stroke font's units.
#include "games/literacy/stroke_font/stroke_font.h"

namespace literacy::letter_tracing {

struct Alphabet_TracingPoint {
    int index = 0;  // from 1
    Vec2 place{0};
    bool single_touch = false;  // the dot of an i
    bool onlyStart = false;     // counts when pressed; a stroke that comes by later may graze it or not
};

struct Alphabet_TracingPart {
    std::vector<int> order;
    bool succeded = false;
    int priority = 1;  // higher ones come later
    std::vector<Vec2> way;
};

class TracedLetter {
public:
    static constexpr float slack = 11;  // a finger so far beside a stroke still passes the same points

    TracedLetter() = default;
    explicit TracedLetter(const stroke_font::Letter& letter);

    std::vector<Alphabet_TracingPoint> points;
    std::vector<Alphabet_TracingPart> parts;

    const Alphabet_TracingPoint* pressedAt(Vec2 place) const;
    const Alphabet_TracingPoint* passedAt(Vec2 place) const;
    bool onStrokes(Vec2 place) const;  // where ink stays
    std::vector<int> numbersAlong(const std::vector<Vec2>& way, Vec2 beside = {0, 0}) const;

    bool accept(const std::vector<int>& numbers);  // marks the stroke that they are
    bool PreviousLettersPartsSucceeded(const Alphabet_TracingPart& part) const;
    int nextPart() const;  // -1 when all are done

private:
    const Alphabet_TracingPoint* nearest(Vec2 place, float reach, bool startsToo) const;
    void addEnd(Vec2 place, bool start, bool dot);
    void addIfSure(Vec2 place);
};

// The Bézier curve with these control points, in `smoothness` times as many points.
std::vector<Vec2> MakeSmoothCurve(std::vector<Vec2> points, float smoothness);

}  // namespace literacy::letter_tracing
