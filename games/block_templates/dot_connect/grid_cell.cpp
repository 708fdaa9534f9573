/*
 * Shows one cell by switching ready-made images on and off. Setup() fixes what lasts for the
 * level, while the line and its tint are wiped and set anew at each redraw.
 */
#include "games/block_templates/dot_connect/grid_cell.h"

namespace block_templates::dot_connect {
namespace {
constexpr unsigned top = 1 << Top, right = 1 << Right, bottom = 1 << Bottom, left = 1 << Left;

// One picture of a line within a cell. The table's order must match that of lineImages, since the
// index alone links them.
struct Piece {
    bool isLineEnd;
    Sides joined;
};
// clang-format off
constexpr Piece pieces[] = {
    {true, 0}, {true, top}, {true, bottom}, {true, left}, {true, right},
    {false, top | bottom}, {false, left | right},
    {false, top}, {false, bottom}, {false, left}, {false, right},
    {false, top | left}, {false, top | right}, {false, bottom | left}, {false, bottom | right},
};
// clang-format on
}  // namespace

void LinePuzzleGame_GridCell::Setup(bool isBlank, bool isBlock, Sides blankSides) {
    background->setOn(!isBlank);
    block->setOn(isBlock);
    SetHint(false);
    setSign({});
    for (size_t side = 0; side < blankSides.size(); side++) {
        borders.at(side)->setOn(!isBlank && blankSides[side]);
        innerLines.at(side)->setOn(!isBlank && !blankSides[side]);
        // A corner lies between a side and the next one clockwise, and the remainder leads from
        // left back to top. With top and right blank, corner 0 shows.
        corners.at(side)->setOn(!isBlank && blankSides[side] && blankSides[(side + 1) % blankSides.size()]);
    }
}

void LinePuzzleGame_GridCell::SetLineSegment(bool isLineEnd, Sides joined, Color color) {
    for (size_t index = 0; const Piece& piece : pieces) {
        Image& image = *lineImages.at(index++);
        // At most one piece matches: a bend joined above and to the left turns on image 11. A
        // combination that the table lacks shows nothing.
        image.setOn(piece.isLineEnd == isLineEnd && piece.joined == joined);
        image.color = color;
    }
}

void LinePuzzleGame_GridCell::SetPlaced(bool shown, Color color) {
    placed->setOn(shown);
    // Keeps the image's own alpha and takes just the hue of the line.
    placed->color = color.withAlpha(placed->color.a);
}

void LinePuzzleGame_GridCell::setSign(const Picture& picture) {
    sign->setOn(bool(picture));
    sign->picture = picture;
}

// Sign and hint mark stay, as they belong to the level and not to the line.
void LinePuzzleGame_GridCell::ClearLineSegment() {
    for (const Ref<Image>& image : lineImages) image->setOn(false);
    placed->setOn(false);
}

}  // namespace block_templates::dot_connect
