#include "games/match/pouring/liquid_glass.h"

#include "engine/draw/sprite.h"
#include "engine/world/tween.h"

namespace match::pouring {

namespace {
struct Liquid {
    Color color;
    const char* sign;
    bool light = false;  // its sign is dark
};
// The early ones differ most: easy levels use only them.
constexpr Liquid liquids[colorCount] = {
    {Color::hex(0xE8232F), "pouring/heart"},      {Color::hex(0x1857E8), "pouring/drop"},
    {Color::hex(0xFFDA1F), "pouring/star", true}, {Color::hex(0x17A53C), "pouring/triangle"},
    {Color::hex(0x8A2BD0), "pouring/moon"},       {Color::hex(0x45DDF0), "pouring/fish", true},
    {Color::hex(0xFF8A14), "pouring/ring"},       {Color::hex(0xFF9BCF), "pouring/flower", true},
    {Color::hex(0x6B3E1C), "pouring/square"},     {Color::hex(0x1F2640), "pouring/cross"}};
constexpr Color darkSign = Color::hex(0x3A2A20, 0.7f), lightSign = Color::hex(0xFFFFFF, 0.9f);
constexpr float signSize = 0.62f;     // of a unit's height
constexpr float signsGoneAt = 0.97f;  // cosine of the tilt
constexpr int cornerSteps = 8, levelSteps = 14;
constexpr float cheerSwell = 0.1f, cheerSeconds = 0.4f;

using Shape = std::vector<Vec2>;  // convex

Shape partBelow(const Shape& shape, Vec2 up, float level) {
    Shape part;
    for (size_t i = 0; i < shape.size(); i++) {
        const Vec2 a = shape[i], b = shape[(i + 1) % shape.size()];
        const float overA = glm::dot(a, up) - level, overB = glm::dot(b, up) - level;
        if (overA <= 0) part.push_back(a);
        if ((overA <= 0) != (overB <= 0)) part.push_back(mix(a, b, overA / (overA - overB)));
    }
    return part;
}

float areaIn(const Shape& shape) {
    float twice = 0;
    for (size_t i = 0; i < shape.size(); i++) {
        const Vec2 a = shape[i], b = shape[(i + 1) % shape.size()];
        twice += a.x * b.y - a.y * b.x;
    }
    return twice / 2;
}

float levelHolding(const Shape& shape, Vec2 up, float area, float reach) {
    float low = -reach, high = reach;
    for (int i = 0; i < levelSteps; i++) {
        const float middle = (low + high) / 2;
        (areaIn(partBelow(shape, up, middle)) < area ? low : high) = middle;
    }
    return low;
}

void fill(Painter& painter, const Shape& shape, Color color) {
    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> fan;
    for (Vec2 point : shape) corners.push_back({deep(point), {0, 0}, color});
    for (uint32_t i = 2; i < shape.size(); i++) fan.insert(fan.end(), {0, i - 1, i});
    if (!fan.empty()) painter.triangles({}, corners, fan);
}
}  // namespace

void LiquidGlass::created() {
    outline = {{inside.x / 2, inside.y}, {-inside.x / 2, inside.y}};
    for (float side : {-1.0f, 1.0f})
        for (int i = 0; i <= cornerSteps; i++)
            outline.push_back(Vec2(side * (inside.x / 2 - corner), corner) +
                              turned({corner, 0}, (side < 0 ? 180 : 270) + 90.0f * i / cornerSteps));
    for (const Liquid& liquid : liquids) signs.push_back(findPicture(liquid.sign));
}

float LiquidGlass::areaOf(float units) const { return areaIn(partBelow(outline, {0, 1}, units * unit)); }

void LiquidGlass::paint(Painter& painter) {
    const Vec2 up = normalized(flat(object().directionToLocal({0, 1, 0})));
    const bool upright = up.y > 0.9999f;
    float units = 0, below = -inside.y;
    for (const Layer& layer : layers) {
        units += layer.units;
        const float level = upright ? units * unit : levelHolding(outline, up, areaOf(units), inside.y);
        fill(painter, partBelow(partBelow(outline, up, level), -up, -below), liquids[layer.color].color);
        below = level;
    }
    paintSigns(painter, partOf(signsGoneAt, 1, up.y));
}

// A sign grows with its unit.
void LiquidGlass::paintSigns(Painter& painter, float upright) const {
    if (upright <= 0) return;
    float units = 0;
    for (const Layer& layer : layers) {
        const Color color = liquids[layer.color].light ? darkSign : lightSign;
        for (int i = 0; i < layer.units; i++) {
            const float filled = std::min(layer.units - i, 1.0f);
            const Vec2 middle(0, (units + i + filled / 2) * unit);
            painter.picture(signs[layer.color], Bounds2D::around(middle, Vec2(signSize * unit * filled)),
                            {color.withAlpha(color.a * upright)});
        }
        units += layer.units;
    }
}

Vec2 LiquidGlass::surface() const {
    float units = 0;
    for (const Layer& layer : layers) units += layer.units;
    return flat(object().toWorld({0, units * unit, 0}));
}

void LiquidGlass::streamInto(const LiquidGlass& target, Vec2 spout, int color) {
    const Vec2 foot(spout.x, target.surface().y);
    stream->points = {deep(spout), deep(foot)};
    stream->color = splash->color = liquids[color].color;
    stream->object().setOn(true);
    splash->object().setPosition(foot);
    splash->object().setAngles({0, 0, 0});
}

void LiquidGlass::endStream() { stream->object().setOn(false); }

void LiquidGlass::setFront(bool front) {
    drawLayer = front ? "Front" : "Default";
    for (const Ref<Sprite>& sprite : object().getAllBelow<Sprite>()) sprite->drawLayer = drawLayer;
}

void LiquidGlass::cheer() {
    sparkles->play();
    punchScale(object(), Vec3(cheerSwell), cheerSeconds, 4);
}

}  // namespace match::pouring
