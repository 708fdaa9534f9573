#pragma once
// Random points in a rectangle from (0, 0), evenly spread and never closer than a radius.
#include <optional>
#include <vector>

#include "engine/base/math.h"

namespace tile_templates::bubble_merge {

class MCPPoissonDiscSampler {
public:
    MCPPoissonDiscSampler(float width, float height, float radius);

    std::vector<Vec2> Samples();  // once for each sampler

private:
    struct GridPos {
        int x, y;
    };
    GridPos cellOf(Vec2 point) const { return {int(point.x / cellSize), int(point.y / cellSize)}; }
    std::optional<Vec2> neighbourOf(Vec2 sample) const;
    Vec2 AddSample(Vec2 point);
    bool IsFarEnough(Vec2 point) const;

    Vec2 size;
    float radius2, cellSize;
    int columns, rows;
    std::vector<std::optional<Vec2>> grid;  // a cell is too small for two samples
    std::vector<Vec2> activeSamples;
};

}  // namespace tile_templates::bubble_merge
