#include "games/literacy/stroke_font/sheet.h"

#include "engine/device/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer_events.h"

namespace literacy::stroke_font {
namespace {
constexpr Color rimColor = Color::hex(0x8A6238), hollowColor = Color::white,
                guideColor = Color::hex(0xC08A4A);
constexpr Color ruleColor = Color::hex(0xA9D8F0), baseColor = Color::hex(0xF5A9A0);
constexpr float rim = 3.5f;
constexpr float guideStep = 15, guideDot = 4.5f, arrowSize = 6.5f, shortestWithArrow = 62;
constexpr float numberRoom = 36, waitingAlpha = 0.3f, waitingSize = 0.7f;
constexpr float letterScale = 3.3f, wordScale = 2.55f;
constexpr float tallest = 750;    // on the paper
constexpr float sideMargin = 70;  // beside a word, in its units
constexpr float glideRate = 9;    // of the way that is left, each second
}  // namespace

// ---- Drawing

void Drawing::add(const std::vector<Vec2>& points, float width, Color color) {
    auto& line = lines.emplace_back();
    for (Vec2 point : points) {
        line.push_back({deep(point), width, color});
        reach = std::max({reach, std::abs(point.x) + width, std::abs(point.y) + width});
    }
}

void Drawing::addTracks(const Letter& letter) {
    for (const Stroke& stroke : letter.strokes)
        for (const Piece& piece : stroke) add(piece.points(), inkWidth + 2 * rim, rimColor);
    for (const Stroke& stroke : letter.strokes)
        for (const Piece& piece : stroke) add(piece.points(), inkWidth, hollowColor);
}

void Drawing::addGuides(const Letter& letter) {
    for (const Stroke& stroke : letter.strokes)
        for (const Piece& piece : stroke) {
            const auto dots = evenly(piece.points(), guideStep);
            // Past the middle, where strokes like to cross.
            const size_t arrow = lengthOf(dots) >= shortestWithArrow ? dots.size() * 3 / 4 : 0;
            for (size_t i = 1; i < dots.size(); i++) {
                if (i != arrow) {
                    add({dots[i]}, guideDot, guideColor);
                    continue;
                }
                const Vec2 onward = normalized(dots[i + 1] - dots[i - 1]) * arrowSize;
                const Vec2 back = dots[i] - onward / 2.0f, across = turned(onward, 90);
                add({back + across, back + onward, back - across}, guideDot, guideColor);
            }
        }
}

void Drawing::draw(Painter& painter, Bounds2D) {
    for (const auto& line : lines) painter.line(line);
}

Ref<Object> addPart(std::string name, Object& parent, Vec2 place) {
    Ref<Object> part = makeObject(std::move(name), parent);
    part->add<Rectangle>().setAnchoredPosition(place);
    return part;
}

// ---- StrokeNumber

Ref<StrokeNumber> StrokeNumber::make(Object& parent, const Letter& letter, int stroke, int piece) {
    Ref<StrokeNumber> number = copy(loadTemplate("stroke_font/number"), parent)->get<StrokeNumber>();
    number->label->text = toText(stroke + 1);
    number->start = number->aside = letter.strokes[stroke][piece].at(0);
    number->midStroke = piece > 0;
    for (int earlier = 0; earlier < stroke; earlier++)
        if (glm::distance(letter.strokes[earlier][0].at(0), number->start) < numberRoom)
            number->aside = pointAlong(wayOf(letter.strokes[stroke]), numberRoom * 1.2f);
    number->select(false);
    return number;
}

void StrokeNumber::select(bool selected) {
    isSelected = selected;
    get<OpacityGroup>()->alpha = midStroke && !selected ? 0 : 1;
    face->color.a = selected ? 1 : waitingAlpha;
    label->color = selected ? Color::white : rimColor;
    object().rectangle()->setAnchoredPosition(selected ? start : aside);
    if (selected) object().setLast();
}

void StrokeNumber::frame() {
    object().setLocalScale(isSelected ? 1.1f + 0.1f * std::sin(float(sceneTime()) * 5) : waitingSize);
}

// ---- Sheet

void Sheet::open(std::string_view text) {
    const Bounds2D area = SetWord(text).area();
    writing = {area.center(), std::min(text.size() > 2 ? wordScale : letterScale, tallest / area.size().y)};
    wordWidth = area.size().x + 2 * sideMargin;

    const float far = wordWidth + paper->rectangle()->width();
    ruling->clear();
    for (float y = -100; y <= 200; y += 100)
        ruling->add({{-far, y}, {far, y}}, 3, y == 0 ? baseColor : ruleColor);

    showAround(-wordWidth);
    now = goal;
    pose();
}

void Sheet::showAround(float x) {
    goal = writing;
    const float hidden = std::max(0.0f, wordWidth - paper->rectangle()->width() / goal.scale);
    goal.middle.x = std::clamp(x, -hidden / 2, hidden / 2);
}

void Sheet::showWhole(float headroom) {
    const Vec2 room = paper->rectangle()->size();
    goal.scale = std::min(writing.scale * (1 - headroom), room.x / wordWidth);
    goal.middle = {0, writing.middle.y + room.y * headroom / 2 / goal.scale};
}

bool Sheet::pressed() const {
    if (!input.pointer.down) return false;
    const auto under = uiUnder(input.pointer.position);
    return !under.empty() && under[0] == paper;
}

void Sheet::frame() {
    if (still) return;
    const float part = 1 - std::exp(-glideRate * frameTime());
    now = {mix(now.middle, goal.middle, part), mix(now.scale, goal.scale, part)};
    pose();
}

void Sheet::pose() {
    object().setLocalScale(now.scale);
    object().rectangle()->setAnchoredPosition(-now.middle * now.scale);
}

}  // namespace literacy::stroke_font
