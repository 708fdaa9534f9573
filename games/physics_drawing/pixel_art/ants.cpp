#include "games/physics_drawing/pixel_art/ants.h"

#include <cmath>

namespace physics_drawing::pixel_art {
namespace {
// All in sides of the picture.
constexpr float path = 0.046f;  // outside of it
constexpr float antSize = 0.105f, loadSize = 0.034f;
constexpr float speed = 0.05f, hurry = 0.12f;
constexpr float stepLength = 0.02f;

// Clockwise from the lower left corner; `way` counts sides.
Vec2 onPath(float way) {
    const float part = way - std::floor(way), low = -path, high = 1 + path;
    const float up = mix(low, high, part), down = mix(high, low, part);
    switch (int(std::floor(way)) & 3) {
        case 0:
            return {low, up};
        case 1:
            return {up, high};
        case 2:
            return {high, down};
        default:
            return {down, low};
    }
}
}  // namespace

void Ants::frame() { walked += (speed + hurry * board->painted) * frameTime(); }

void Ants::paint(Painter& painter) {
    const Tiling& tiling = board->tiling;
    if (tiling.size == 0) return;
    const float side = board->boardSize();
    std::vector<Painter::Corner> ants, loads;
    std::vector<uint32_t> numbers;
    const auto add = [&](auto& corners, Vec2 middle, Vec2 ahead, float size, bool mirrored, Color color) {
        const Vec2 right(ahead.y, -ahead.x);
        for (Vec2 part : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)})
            corners.push_back(
                {deep((middle + (right * (part.x - 0.5f) + ahead * (part.y - 0.5f)) * size) * side),
                 {mirrored ? 1 - part.x : part.x, part.y},
                 color});
    };
    for (int i = 0; i < count; i++) {
        const float way = walked + float(i) * 4 / float(count);
        const Vec2 front = onPath(way + antSize / 2), back = onPath(way - antSize / 2);
        const Vec2 ahead = glm::normalize(front - back), middle = (front + back) / 2.0f;
        const bool otherLegs = int(std::floor((walked + float(i) * 0.37f) / stepLength)) % 2 != 0;
        add(ants, middle, ahead, antSize, otherLegs, Color::white);
        const Color load = board->isGameComplete ? tiling.colors[size_t(i) % tiling.colors.size()]
                                                 : board->bottomButtons->selectedColor();
        add(loads, middle - ahead * antSize * 0.26f, ahead, loadSize, false, load);
        for (uint32_t number : {0u, 1u, 2u, 0u, 2u, 3u}) numbers.push_back(uint32_t(i) * 4 + number);
    }
    painter.triangles(picture, ants, numbers);
    painter.triangles(stone, loads, numbers);
}

}  // namespace physics_drawing::pixel_art
