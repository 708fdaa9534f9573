#include "engine/draw/tile_map.h"

FIELDS_HERE(TileMap)

int TileMap::width() const {
    size_t most = 0;
    for (const std::string& row : rows) most = std::max(most, row.size());
    return int(most);
}

const TileMap::Tile* TileMap::at(int x, int y) const {
    if (y < 0 || y >= height() || x < 0) return nullptr;
    const std::string& row = rows[size_t(height() - 1 - y)];
    if (x >= int(row.size())) return nullptr;
    for (const Tile& tile : tiles)
        if (!tile.sign.empty() && tile.sign[0] == row[size_t(x)]) return &tile;
    return nullptr;
}

void TileMap::paint(Painter& painter) {
    for (int y = 0; y < height(); y++)
        for (int x = 0, wide = width(); x < wide; x++)
            if (const Tile* tile = at(x, y))
                painter.picture(tile->picture, {Vec2(x, y) * side, Vec2(x + 1, y + 1) * side}, {color});
}

Bounds TileMap::localBounds() const {
    return {Vec3(0), Vec3(float(width()) * side, float(height()) * side, 0)};
}
