#pragma once
#include "engine/base/json.h"
#include "engine/draw/drawn.h"

// A ground of equal squares, written as a picture made of signs:
//
//     TileMap:
//       tiles: [{sign: "#", picture: ground/grass}, {sign: "=", picture: ground/bridge, solid: false}]
//       rows: ["..........",
//              "...==.....",
//              "####..####"]
class TileMap : public Drawn {
public:
    struct Tile {
        std::string sign;
        Picture picture;
        bool solid = true;
        RECORD(sign, picture, solid)
    };
    std::vector<Tile> tiles;
    std::vector<std::string> rows;  // from the top
    float side = 1;                 // of a square, in units
    Color color = Color::white;     // of the whole map

    // Squares count from the lower left, which lies at the object's place.
    int width() const;
    int height() const { return int(rows.size()); }
    const Tile* at(int x, int y) const;  // none where the ground is open

    void paint(Painter& painter) override;
    Bounds localBounds() const override;

    FIELDS_OF(Drawn, tiles, rows, side, color)
};
FIELDS_IN_SOURCE(TileMap)
