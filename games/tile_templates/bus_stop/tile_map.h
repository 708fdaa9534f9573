#pragma once
// The floor under a level, with a kerb wherever it ends.
#include "games/tile_templates/bus_stop/level_data.h"
#include "games/tile_templates/tile_kit/pools.h"

namespace tile_templates::bus_stop {

// The pieces' templates. A border is one cell long along its x and has the floor towards its +z. The outer
// corner has it between -x and +z, with arms of 0.16; the inner one has the wall between +x and -z, with arms
// of 0.32.
struct BusStopTileData {
    std::string cell, border, innerCorner, outerCorner;
    RECORD(cell, border, innerCorner, outerCorner)
};

struct TilePiece {
    enum Kind { cell, border, innerCorner, outerCorner } kind;
    Vec2 place;  // x and z, from the middle of the map's front edge
    float yaw = 0;
    float length = 1;
};
std::vector<TilePiece> layTiles(const BusStopElementTypeMap& map, int topTilesWidth);

class BusStopTileManager : public Component {
public:
    int topTilesWidth = 10;  // so far the two rows before the map reach beyond its sides

    void Init(const BusStopTileData& tiles);
    void Clear();
    void GenerateTileMap(const BusStopElementTypeMap& map, Vec3 frontMiddle);
    FIELDS(topTilesWidth)

private:
    std::array<ObjectPool, 4> pools;  // by kind
};

}  // namespace tile_templates::bus_stop
