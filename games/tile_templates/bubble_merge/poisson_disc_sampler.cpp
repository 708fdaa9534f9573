/*
 * Fills a rectangle with random points by growing outward from a first one. Samples() picks an
 * active sample and looks for a free place near it; a place found becomes a sample and active too,
 * while a failed search retires the one it began from. The grid remembers where samples lie, so a
 * distance check reads a few cells instead of all points. It stays filled afterwards, which is why
 * a sampler serves only once.
 */
#include "games/tile_templates/bubble_merge/poisson_disc_sampler.h"

#include <numbers>

#include "engine/base/random.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr int k = 30;     // tries around a sample before it is retired
// A sample three cells off is more than two cell sides away, about 1.41 radii, so it need not be
// checked.
constexpr int reach = 2;  // cells in which a sample may be too close
}  // namespace

// The radius must be above 0. A cell's diagonal equals the radius, so no cell holds two samples.
// For 6 by 8 with radius 1 the side is about 0.707, which gives 9 columns and 12 rows.
MCPPoissonDiscSampler::MCPPoissonDiscSampler(float width, float height, float radius)
    : size(width, height),
      radius2(radius * radius),
      cellSize(radius / std::numbers::sqrt2_v<float>),
      columns(int(width / cellSize) + 1),
      rows(int(height / cellSize) + 1),
      grid(columns * rows) {}

std::vector<Vec2> MCPPoissonDiscSampler::Samples() {
    std::vector<Vec2> samples{AddSample(Vec2{randomFloat(), randomFloat()} * size)};
    while (!activeSamples.empty()) {
        const int chosen = randomInt(0, int(activeSamples.size()));
        if (auto next = neighbourOf(activeSamples[chosen])) {
            samples.push_back(AddSample(*next));
        } else {
            // The order of active samples does not matter, so the last one fills the gap and
            // nothing else moves.
            activeSamples[chosen] = activeSamples.back();
            activeSamples.pop_back();
        }
    }
    return samples;
}

// Between one radius and two away, evenly over that ring.
std::optional<Vec2> MCPPoissonDiscSampler::neighbourOf(Vec2 sample) const {
    for (int i = 0; i < k; i++) {
        // The root evens out the area: with radius 1, a draw of 2.25 gives a distance of 1.5.
        const float angle = randomFloat(0, 360), distance = std::sqrt(radius2 * randomFloat(1, 4));
        const Vec2 point = sample + turned({distance, 0}, angle);
        // The bounds come first, since IsFarEnough() and AddSample() count on a point whose cell
        // is in the grid.
        if (point.x >= 0 && point.y >= 0 && point.x < size.x && point.y < size.y && IsFarEnough(point))
            return point;
    }
    return std::nullopt;
}

Vec2 MCPPoissonDiscSampler::AddSample(Vec2 point) {
    const GridPos cell = cellOf(point);
    activeSamples.push_back(point);
    grid[cell.y * columns + cell.x] = point;
    return point;
}

bool MCPPoissonDiscSampler::IsFarEnough(Vec2 point) const {
    const GridPos cell = cellOf(point);
    for (int y = std::max(cell.y - reach, 0); y <= std::min(cell.y + reach, rows - 1); y++)
        for (int x = std::max(cell.x - reach, 0); x <= std::min(cell.x + reach, columns - 1); x++)
            if (auto other = grid[y * columns + x];
                other && glm::dot(*other - point, *other - point) < radius2)
                return false;
    return true;
}

}  // namespace tile_templates::bubble_merge
