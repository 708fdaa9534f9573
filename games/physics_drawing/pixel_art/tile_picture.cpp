/*
 * Turns a tiling into coloured triangles and draws them as a square in the middle of its area.
 * show() builds the corners once and draw() only scales them, so what is painted later isn't seen
 * until show() is called again.
 */
#include "games/physics_drawing/pixel_art/tile_picture.h"

namespace physics_drawing::pixel_art {
namespace {
constexpr float paleness = 0.72f;
constexpr Color paper = Color::hex(0xEFE4CE);
}  // namespace

void TilePicture::show(const Tiling& tiling, bool showsProgress) {
    corners.clear();
    numbers.clear();
    const auto colorAt = [&](int x, int y) {
        const int index = tiling.tileAt(x, y);
        if (index < 0) return Color::clear;
        const P_A_Tile& tile = tiling.tiles[size_t(index)];
        return showsProgress && !tile.isPainted ? mix(tile.color, paper, paleness) : tile.color;
    };
    const float side = 1 / float(tiling.size);
    for (int y = 0; y < tiling.size; y++)
        for (int x = 0, end = 0; x < tiling.size; x = end) {  // equal neighbours in one go
            const Color color = colorAt(x, y);
            // Compares the colours as shown, so a pale red and a painted one stay apart. A row of
            // red, red, blue gives one piece from 0 to 2 and one from 2 to 3.
            for (end = x + 1; end < tiling.size && colorAt(end, y) == color; end++) {
            }
            if (color.a == 0) continue;
            const uint32_t first = uint32_t(corners.size());
            const Vec2 low = Vec2(x, y) * side - 0.5f, high = Vec2(end, y + 1) * side - 0.5f;
            for (Vec2 corner : {low, Vec2(low.x, high.y), high, Vec2(high.x, low.y)})
                corners.push_back({deep(corner), {0.5f, 0.5f}, color});
            // Two triangles share the corners 0 and 2.
            for (uint32_t number : {0u, 1u, 2u, 0u, 2u, 3u}) numbers.push_back(first + number);
        }
}

void TilePicture::draw(Painter& painter, Bounds2D area) {
    const Mat4 inMiddle = glm::translate(Mat4(1), deep(area.center()));
    // The shorter side counts, so the picture stays square.
    const float size = std::min(area.size().x, area.size().y);
    painter.setPlace(object().matrix() * glm::scale(inMiddle, Vec3(size)));
    painter.triangles({}, corners, numbers);
    painter.setPlace(object().matrix());
}

}  // namespace physics_drawing::pixel_art
