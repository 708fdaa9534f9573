#pragma once
#include "games/physics_drawing/pixel_art/board.h"

namespace physics_drawing::pixel_art {

// They carry stones of the chosen colour around the frame, and hurry while the child paints.
class Ants : public Drawn {
public:
    Ref<P_A_Board> board;
    Picture picture, stone;
    int count = 9;

    void frame() override;
    void paint(Painter& painter) override;
    Bounds localBounds() const override { return board->localBounds(); }
    FIELDS_OF(Drawn, board, picture, stone, count)

private:
    float walked = 0;  // parts of a side
};

}  // namespace physics_drawing::pixel_art
