/*
 * Turns the map of a level into floor cells, kerbs and corners, and sets them out from pools. The
 * Paver visits the cells once: corners become pieces right away, while kerbs wait in borders,
 * since a corner may shorten the kerb of a neighbour that is laid later. What was placed there
 * becomes pieces at the end. Places are measured from the middle of the map's front edge, with x
 * across and z falling from row to row.
 */
#include "games/tile_templates/bus_stop/tile_map.h"

namespace tile_templates::bus_stop {
namespace {
// A corner piece covers this much of the kerbs that meet it, so they are shortened by it.
constexpr float outerArm = 0.16f, innerArm = 0.32f;
constexpr float frontLine = 0.66f;  // of the kerbs before the map, from the middle of row 0
constexpr float longBorder = 20;

// Sides go by the steps to the neighbours there. Rows run against z.
constexpr Cell forward = GetOffset(Direction::Forward), back = GetOffset(Direction::Back);
Vec2 onGround(Cell step) { return Vec2(step.x, -step.y); }

// Of the corner at a wall's front and back end, on its right or left side.
float frontYaw(Cell side) { return side.x > 0 ? 90 : 0; }
float backYaw(Cell side) { return side.x > 0 ? 180 : -90; }

// Good for one lay(): pieces and borders are never emptied, and the map is only referred to.
class Paver {
public:
    explicit Paver(const BusStopElementTypeMap& map) : map(map) {}

    std::vector<TilePiece> lay(int topTilesWidth) {
        // Two rows of floor before the map. With 6 columns and a width of 10, x runs from -10 to
        // 15.
        for (int y : {-2, -1})
            for (int x = -topTilesWidth; x < map.columns + topTilesWidth; x++)
                pieces.push_back({TilePiece::cell, middle({x, y})});
        for (Cell cell : map.cells()) isWall(cell) ? layWall(cell) : layFloor(cell);
        // An entry without a position was shortened but never placed, and gives no piece. A kerb
        // that lost 0.16 at both ends has length 0.68 and an unmoved middle.
        for (auto& [side, info] : borders)
            if (info.position)
                pieces.push_back(
                    {TilePiece::border, *info.position + info.offset, info.yaw, 1 - info.scaleOffset});
        for (int x : {-1, 1}) {
            // Beside a floor cell an inner corner stands here, and its arm needs the gap. With 6
            // columns the long kerb then runs from 3.32 to 23.32; beside a wall it starts at 3 and
            // joins the wall's front kerb.
            const float gap = isWall({x < 0 ? 0 : map.columns - 1, 0}) ? 0 : innerArm;
            const Vec2 place(float(x) * (float(map.columns) / 2 + longBorder / 2 + gap), frontLine - 0.5f);
            pieces.push_back({TilePiece::border, place, 0, longBorder});
        }
        return pieces;
    }

private:
    struct BorderInfo {
        std::optional<Vec2> position;
        Vec2 offset{0};
        float yaw = 0, scaleOffset = 0;
    };

    bool isWall(Cell cell) const { return map.contains(cell) && map[cell] == ElementType::Wall; }
    bool isFloor(Cell cell) const { return map.contains(cell) && !isWall(cell); }
    // With 6 columns, column 0 lies at x = -2.5 and column 5 at 2.5; row 0 lies at z = -0.5.
    Vec2 middle(Cell cell) const { return onGround(cell) + Vec2(0.5f - float(map.columns) / 2, -0.5f); }

    // Leaves offset and scaleOffset alone, so what shorten() took off earlier still counts.
    void place(Cell cell, Cell side, float yaw, float distance = 0.5f) {
        BorderInfo& info = borders[{cell, side}];
        info.position = middle(cell) + distance * onGround(side);
        info.yaw = yaw;
    }
    // It loses its end at that corner, also if it is placed only later.
    void shorten(Cell cell, Cell side, Cell end, float by) {
        BorderInfo& info = borders[{cell, side}];
        // The middle moves away from the cut end by half the loss, which keeps the other end where
        // it was: a loss of 0.32 moves it by 0.16.
        info.offset -= by / 2 * onGround(end);
        info.scaleOffset += by;
    }
    void corner(TilePiece::Kind kind, Cell cell, Cell side, Cell end, float yaw, float distance = 0.5f) {
        pieces.push_back({kind, middle(cell) + 0.5f * onGround(side) + distance * onGround(end), yaw});
    }

    // Floor lays kerbs at the sides and back of the map only. Those between floor and wall come
    // from the wall, so that none is laid twice.
    void layFloor(Cell cell) {
        pieces.push_back({TilePiece::cell, middle(cell)});
        const bool lastRow = cell.y == map.rows - 1;
        if (lastRow) place(cell, back, 0);
        for (Cell side : {Cell{1, 0}, Cell{-1, 0}}) {
            if (map.contains(cell + side)) continue;
            place(cell, side, float(-90 * side.x));
            if (cell.y == 0) {
                // The corner stands 0.66 from the cell's middle and its arm of 0.32 reaches back
                // to 0.34. The side ends at 0.5, so it loses just 0.16.
                shorten(cell, side, forward, outerArm);
                corner(TilePiece::innerCorner, cell, side, forward, frontYaw(side * -1), frontLine);
            }
            if (lastRow) {
                corner(TilePiece::outerCorner, cell, side, back, frontYaw(side * -1));
                shorten(cell, side, back, outerArm);
                shorten(cell, back, side, outerArm);
            }
        }
    }

    void layWall(Cell cell) {
        for (Cell side : {Cell{1, 0}, Cell{-1, 0}}) {
            if (isFloor(cell + side)) place(cell, side, float(90 * side.x));
            for (Cell end : {forward, back}) layWallCorner(cell, side, end);
        }
        // Row 0 has no neighbour in front, so this kerb and the next one exclude each other.
        if (cell.y == 0) place(cell, forward, 0, frontLine);
        if (isFloor(cell + forward)) place(cell, forward, 0);
        if (isFloor(cell + back)) place(cell, back, 180);
    }

    // Takes one of the wall's four corners; the first case that fits decides. Where none does, as
    // between a floor beside and a wall beyond, the kerb runs straight on and needs no corner.
    void layWallCorner(Cell cell, Cell side, Cell end) {
        auto yawOf = end == forward ? frontYaw : backYaw;
        const Cell beside = cell + side, beyond = cell + end;
        if (isFloor(beside) && (beyond.y < 0 || isFloor(beyond))) {
            // The wall juts into the floor.
            const bool atFront = beyond.y < 0;
            corner(TilePiece::innerCorner, cell, side, end, yawOf(side), atFront ? frontLine : 0.5f);
            shorten(cell, side, end, atFront ? outerArm : innerArm);
            shorten(cell, end, side, innerArm);
        } else if (isFloor(beside) && beyond.y == map.rows) {
            // It meets the kerb at the back of the map.
            corner(TilePiece::outerCorner, cell, side, end, frontYaw(side));
            shorten(cell, side, end, outerArm);
            shorten(beside, back, side * -1, outerArm);
        } else if (isWall(beside) && isWall(beyond) && isFloor(beside + end)) {
            // Three walls stand around a corner of the floor.
            corner(TilePiece::outerCorner, cell, side, end, yawOf(side));
            // The corner belongs to this wall, but the kerbs that meet there belong to its two
            // wall neighbours, so theirs are shortened.
            shorten(beyond, side, end * -1, outerArm);
            shorten(beside, end, side * -1, outerArm);
        } else if (!map.contains(beside) && isFloor(beyond)) {
            // It meets the kerb at the side of the map.
            corner(TilePiece::outerCorner, cell, side, end, yawOf(side * -1));
            shorten(cell, end, side, outerArm);
            shorten(beyond, side, end * -1, outerArm);
        }
    }

    const BusStopElementTypeMap& map;
    std::vector<TilePiece> pieces;
    std::map<std::pair<Cell, Cell>, BorderInfo> borders;  // by cell and side
};
}  // namespace

std::vector<TilePiece> layTiles(const BusStopElementTypeMap& map, int topTilesWidth) {
    return Paver(map).lay(topTilesWidth);
}

void BusStopTileManager::Init(const BusStopTileData& tiles) {
    auto add = [](const char* name, const std::string& file) {
        return PoolManager::AddPool({.name = name, .source = loadTemplate(file)});
    };
    // The order must be that of TilePiece::Kind, which is the index in GenerateTileMap.
    pools = {add("Tile_Cell", tiles.cell), add("Tile_Border", tiles.border),
             add("Tile_InnerCorner", tiles.innerCorner), add("Tile_OuterCorner", tiles.outerCorner)};
}

void BusStopTileManager::Clear() {
    for (ObjectPool& pool : pools) PoolManager::DestroyPool(pool);
}

void BusStopTileManager::GenerateTileMap(const BusStopElementTypeMap& map, Vec3 frontMiddle) {
    // The pieces of the last level go back first, so that they can serve again.
    for (ObjectPool& pool : pools) pool.ReturnToPoolEverything();
    for (const TilePiece& piece : layTiles(map, topTilesWidth))
        pools[piece.kind].GetPooledObject({.position = frontMiddle + Vec3(piece.place.x, 0, piece.place.y),
                                           .eulerRotation = Vec3(0, piece.yaw, 0),
                                           .localScale = Vec3(piece.length, 1, 1)});
}

}  // namespace tile_templates::bus_stop
