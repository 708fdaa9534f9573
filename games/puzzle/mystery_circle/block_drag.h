#pragma once
// The finger on the board: it takes a block and slides it within its row.
#include "engine/world/signal.h"
#include "games/kit/held_finger.h"
#include "games/puzzle/mystery_circle/well.h"

namespace puzzle::mystery_circle {

Cell Round(Vec2 place);  // halves go to the even neighbour

class BlockDrag : public Component {
public:
    Ref<Well> well;
    Ref<Object> MoveGuide;  // a beam through the columns of the block in the hand

    std::optional<int> onlyFrom, onlyTo;  // columns that the tutorial insists on
    Signal<Move> onMove;

    void Controller();  // in each frame in which a move may be made
    void cancel();      // the block goes back
    bool holds() const { return bool(SelectBlock); }

    FIELDS(well, MoveGuide)

private:
    void press(Vec2 point);
    void release();
    void placeAt(float x);

    HeldFinger finger;
    std::optional<Block> SelectBlock;  // as it stood when it was taken
    Vec2 FirstSelectPoint{0};
    Ref<Piece> held, FakeBlock;  // the second is its pale copy where it stood
};

}  // namespace puzzle::mystery_circle
