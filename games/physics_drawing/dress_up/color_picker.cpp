/*
 * Turns touches on a hue ring and a square into a colour, and draws both with a mark on each. The
 * colour lives in h, s and v. A finger, a slider or a call of pick() changes them, and
 * ApplyColor() then fills the sliders and tells the listeners. While isUpdating is set, the
 * sliders stay untouched and a nested pick() does nothing, which breaks the loop between colour
 * and sliders. The preview component follows the same signal.
 */
#include "games/physics_drawing/dress_up/color_picker.h"
#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"

#include <numbers>

namespace physics_drawing::dress_up {
namespace {
constexpr float fullTurn = 2 * std::numbers::pi_v<float>;
constexpr int ringSteps = 96, squareSteps = 10;
constexpr float rimWidth = 0.014f;  // of the square around the picker
constexpr float markRadius = 0.05f;
const Color rim = Color::hex(0x5B3A1E);

// The hue counts in turns: 0 points right, 0.25 up, 0.5 left and 0.75 down.
Vec2 towards(float hue) { return {std::cos(hue * fullTurn), std::sin(hue * fullTurn)}; }

void drawOutline(Painter& painter, std::span<const Vec2> corners, float width, Color color) {
    std::vector<Painter::LinePoint> line;
    for (const Vec2 corner : corners) line.push_back({deep(corner), width, color});
    painter.line(line, true);
}

void drawCircle(Painter& painter, Vec2 middle, float radius, float width, Color color) {
    std::vector<Vec2> corners;
    for (int step = 0; step < ringSteps; step++)
        corners.push_back(middle + radius * towards(float(step) / ringSteps));
    drawOutline(painter, corners, width, color);
}
}  // namespace

// ---- The colour

void ShiningNotesColorPicker::created() {
    Instance = this;
    ApplyColor();
    // Sliders are optional. One that is assigned after this has run gets no listener.
    for (const auto& slider : {redSlider, greenSlider, blueSlider})
        if (slider) slider->onChange.add(*this, [this](float) { UpdateColorFromRGB(); });
}

void ShiningNotesColorPicker::pick(Color color) {
    if (isUpdating) return;
    isUpdating = true;
    const Hsv hsv = toHsv(color);
    h = hsv.h, s = hsv.s, v = hsv.v;
    // isUpdating is still set here, so UpdateRGBUI() returns at once, but onColorChanged is sent
    // all the same.
    ApplyColor();
    isUpdating = false;
}

void ShiningNotesColorPicker::ApplyColor() {
    UpdateRGBUI();
    onColorChanged(picked());
}

void ShiningNotesColorPicker::UpdateRGBUI() {
    if (isUpdating || !redSlider || !greenSlider || !blueSlider) return;
    const Color color = picked();
    const auto show = [](const Ref<Slider>& slider, const Ref<Text>& text, float part) {
        // An ordinary change would come back through UpdateColorFromRGB() while the other sliders
        // still hold the old colour.
        slider->setSilently(part);
        // Rounded to the nearest number: 0.25 * 255 = 63.75 is shown as 64.
        if (text) text->text = toText(int(std::nearbyint(part * 255)));
    };
    show(redSlider, redValueText, color.r);
    show(greenSlider, greenValueText, color.g);
    show(blueSlider, blueValueText, color.b);
}

void ShiningNotesColorPicker::UpdateColorFromRGB() {
    if (redSlider && greenSlider && blueSlider)
        pick({redSlider->value, greenSlider->value, blueSlider->value});
}

// ---- The finger

Vec2 ShiningNotesColorPicker::GetRelativePosition(const Pointer& pointer) const {
    const Bounds2D area = object().rectangle()->area();
    // Dividing by the shorter side puts the middle at 0 and the ring's outer end at 0.5, whatever
    // size the picker has.
    return (localPoint(object(), pointer.position) - area.center()) / std::min(area.size().x, area.size().y);
}

void ShiningNotesColorPicker::pointerDown(const Pointer& pointer) {
    const Vec2 place = GetRelativePosition(pointer);
    const float away = glm::length(place);
    // With the default sizes the square's corners lie about 0.33 from the middle, inside the
    // ring's 0.36, so the two regions don't overlap. A press in the gap between them leaves the
    // location Outside, and drag() then does nothing.
    if (away < 0.5f && away > hueCircleInner) pointerDownLocation = PointerDownLocation::HueCircle;
    else if (std::max(std::abs(place.x), std::abs(place.y)) <= svSquareSize)
        pointerDownLocation = PointerDownLocation::SVSquare;
    else return;
    follow(place);
}

void ShiningNotesColorPicker::drag(const Pointer& pointer) {
    if (pointerDownLocation != PointerDownLocation::Outside) follow(GetRelativePosition(pointer));
}

void ShiningNotesColorPicker::follow(Vec2 place) {
    // The region chosen by the press stays in force until the finger lifts, even when it slides
    // over the other one.
    if (pointerDownLocation == PointerDownLocation::HueCircle) {
        // atan2 gives -0.5 to 0.5 turns. Adding 1 and dropping the whole part moves that into 0 to
        // 1: straight down is -0.25, then 0.75.
        const float turns = std::atan2(place.y, place.x) / fullTurn + 1;
        h = turns - std::floor(turns);
    } else {
        // Maps -svSquareSize to 0 and +svSquareSize to 1: at 0.1175 of 0.235 it is 0.3525 / 0.47 =
        // 0.75. A finger beyond the edge is clamped to it, and a square without size gives 0
        // instead of a division by zero.
        const Vec2 part = svSquareSize > 0 ? (place + svSquareSize) / (2 * svSquareSize) : Vec2(0);
        s = std::clamp(part.x, 0.0f, 1.0f);
        v = std::clamp(part.y, 0.0f, 1.0f);
    }
    ApplyColor();
}

// ---- Its look

void ShiningNotesColorPicker::draw(Painter& painter, Bounds2D area) {
    const float edge = std::min(area.size().x, area.size().y);
    drawRing(painter, area.center(), edge);
    drawSquare(painter, area.center(), edge);
    const auto mark = [&](Vec2 place, Color color) {
        const Vec2 middle = area.center() + edge * place;
        const float radius = markRadius * edge;
        // A stroke as wide as the radius, laid at half the radius, covers everything from the
        // middle outward and so fills the disc.
        drawCircle(painter, middle, radius / 2, radius, color);
        // Twice as wide as the white circle drawn over it, so that brown shows on both sides of
        // the white.
        drawCircle(painter, middle, radius, 2 * rimWidth * edge, rim);
        drawCircle(painter, middle, radius, rimWidth * edge, Color::white);
    };
    mark((hueCircleInner + 0.5f) / 2 * towards(h), fromHsv({h, 1, 1}));
    // The reverse of what follow() does: a saturation of 0.75 gives 0.235 * 0.5 = 0.1175 to the
    // right.
    mark(svSquareSize * (2.0f * Vec2(s, v) - 1.0f), picked());
}

void ShiningNotesColorPicker::drawRing(Painter& painter, Vec2 middle, float edge) const {
    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> numbers;
    // One step more than the ring has segments: the last pair of corners lies on the first again,
    // so the strip closes without the numbers having to wrap around.
    for (int step = 0; step <= ringSteps; step++) {
        const float hue = float(step) / ringSteps;
        for (const float radius : {hueCircleInner, 0.5f - rimWidth / 2})
            corners.push_back({deep(middle + edge * radius * towards(hue)), {0, 0}, fromHsv({hue, 1, 1})});
        const uint32_t first = uint32_t(2 * step);
        if (step < ringSteps)
            for (const uint32_t corner : {0, 1, 2, 1, 3, 2}) numbers.push_back(first + corner);
    }
    painter.triangles({}, corners, numbers);
    for (const float radius : {hueCircleInner, 0.5f - rimWidth / 2})
        drawCircle(painter, middle, edge * radius, edge * rimWidth, rim);
}

void ShiningNotesColorPicker::drawSquare(Painter& painter, Vec2 middle, float edge) const {
    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> numbers;
    for (int row = 0; row <= squareSteps; row++)
        for (int column = 0; column <= squareSteps; column++) {
            const Vec2 part = Vec2(column, row) / float(squareSteps);
            // The corner to the right is one number on, the one above it squareSteps + 1 = 11 on.
            // The last row and column start no cell of their own.
            const uint32_t first = uint32_t(corners.size());
            corners.push_back({deep(middle + edge * svSquareSize * (2.0f * part - 1.0f)),
                               {0, 0},
                               fromHsv({h, part.x, part.y})});
            if (row < squareSteps && column < squareSteps)
                for (const uint32_t corner : {0, 1, squareSteps + 1, 1, squareSteps + 2, squareSteps + 1})
                    numbers.push_back(first + corner);
        }
    painter.triangles({}, corners, numbers);
    const float half = edge * svSquareSize;
    const std::array<Vec2, 4> outline{middle + Vec2(-half, -half), middle + Vec2(half, -half),
                                      middle + Vec2(half, half), middle + Vec2(-half, half)};
    drawOutline(painter, outline, edge * rimWidth, rim);
}

void ShiningNotesColorPreview::enabled() {
    previewGraphic->color = colorPicker->picked();
    // Removing the old listener first keeps repeated enabling from adding a second one.
    colorPicker->onColorChanged.removeAllOf(*this);
    colorPicker->onColorChanged.add(*this, [this](Color color) { previewGraphic->color = color; });
}

}  // namespace physics_drawing::dress_up
