#pragma once
#include "engine/draw/drawn.h"
#include "games/tile_templates/bubble_merge/level_shape.h"

namespace tile_templates::bubble_merge {

// The board of one shape: it draws floor and walls, makes the walls solid and sets the gravity zones.
class BoardOutline : public Drawn {
public:
    Picture floorPicture;  // a square over the longer side of the board
    Color wallColor, edgeColor, lightColor;
    Ref<Object> boxField, roundField;  // templates
    Floor floor;

    void build(const MCPLevelShape& shape);

    void paint(Painter& painter) override;
    Bounds localBounds() const override { return extent; }
    FIELDS_OF(Drawn, floorPicture, wallColor, edgeColor, lightColor, boxField, roundField)

private:
    struct Patch {
        std::vector<Painter::Corner> corners;
        std::vector<uint32_t> triangles;
    };
    Patch fill(const Wall& wall, Color color) const;

    Patch ground, island;
    Bounds extent;
};

}  // namespace tile_templates::bubble_merge
