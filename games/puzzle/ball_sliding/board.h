#pragma once
// The board under the child's finger: holding, sliding and turning tiles, until the track is whole.
#include "games/kit/held_finger.h"
#include "games/puzzle/ball_sliding/pieces.h"

namespace puzzle::ball_sliding {

class BS_Board : public Component {
public:
    float tileSize = 160;            // pixels, before the board is fitted into its room
    float boardBorderWidth = 0.15f;  // units
    Ref<Object> room, picture, boardCells, boardRect;
    Ref<BS_Tile> tilePattern;
    Ref<BS_Ball> ball;
    Sound moveTileSound, pathCompletedSound;

    TileBoard board;
    CellLayout layout;
    CellBoard<Ref<BS_Tile>> tiles;

    void LoadLevel(const TileBoard& level);
    void throwOffLooseTiles();

    void frame() override { UpdateLevel(); }
    FIELDS(tileSize, boardBorderWidth, room, picture, boardCells, boardRect, tilePattern, ball, moveTileSound,
           pathCompletedSound)

private:
    void AdjustBoardSize();
    void UpdateLevel();
    void release(std::optional<Cell> under);
    void CheckClickPosition(Cell free);
    void MoveTile(Move move);
    void FinishMove();
    void CheckPathCompleted();

    HeldFinger finger;
    std::optional<Cell> targetTile;  // the held one
    bool startSwipe = false;         // it slides, and letting go turns nothing
    bool moving = false;
    std::vector<Cell> track;  // once it is whole
};

}  // namespace puzzle::ball_sliding
