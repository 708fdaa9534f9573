#pragma once
// The die that cuts a picture into pieces. It has 5 × 5 cells, "11" to "55" by row and column, and repeats in
// both directions: column 5 fits column 1, and row 5 row 1.
#include "engine/draw/picture.h"
#include "engine/world/component.h"
#include "games/theme/jigsaw/base/piece_table.h"

namespace theme::jigsaw {

class JigsawMain : public Component {
public:
    struct CutPiece {
        std::string name;  // die cell, kind and copy: "11TL-1", "23C-2"
        Picture picture;   // with its tabs and a bevelled rim
        Vec2 middle;       // of that, from the middle of its cell, as a part of the whole picture
    };
    struct Cut {
        std::vector<CutPiece> pieces;  // row by row
        Picture lines;                 // white, where the pieces meet
    };

    Ref<Object> jigsaw;  // template of a piece

    static bool isCell(const std::string& name);
    // `topLeft` is the die's cell for the first piece, `spacing` the gap as a part of a cell.
    static Cut cut(const Pixels& picture, Grid grid, const std::string& topLeft, float spacing);
    FIELDS(jigsaw)
};

}  // namespace theme::jigsaw
