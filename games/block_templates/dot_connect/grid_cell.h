#pragma once
// One cell as it is seen: its ground, its part of the board's outline, and a piece of a line.
#include <bitset>

#include "engine/ui/image.h"

namespace block_templates::dot_connect {

enum ConnectedDirection { Top, Right, Bottom, Left };
using Sides = std::bitset<4>;  // by ConnectedDirection

class LinePuzzleGame_GridCell : public Component {
public:
    Ref<Image> background, block, placed, hint;
    Ref<Image> sign;                     // on a dot, so that a pair is known by more than its colour
    std::vector<Ref<Image>> lineImages;  // in the order of `pieces` in the source
    // Clockwise from the top; a corner comes after its first side.
    std::vector<Ref<Image>> innerLines, borders, corners;

    void Setup(bool isBlank, bool isBlock, Sides blankSides);
    void SetLineSegment(bool isLineEnd, Sides joined, Color color);
    void SetPlaced(bool shown, Color color);
    void SetHint(bool on) { hint->setOn(on); }
    void setSign(const Picture& picture);
    void ClearLineSegment();
    FIELDS(background, block, placed, hint, sign, lineImages, innerLines, borders, corners)
};

}  // namespace block_templates::dot_connect
