#pragma once
// The board in motion: it takes the rules step by step and lets the child watch. One cell is one unit of the
// world, and cell (0, 0) lies at its origin.
#include <deque>
#include <map>

#include "engine/base/curves.h"
#include "engine/world/routine.h"
#include "games/puzzle/mystery_circle/piece.h"
#include "games/puzzle/mystery_circle/score_board.h"

namespace puzzle::mystery_circle {

class Well : public Component {
public:
    Data<std::vector<Skin>> Skins;
    Ref<Piece> pieceTemplate;
    Ref<Object> blocks, UI_WarningArea;
    Ref<ScoreBoard> score;
    Ease anicurve = Ease::InQuad;  // of falling blocks

    Board board;
    Ref<Piece> piece(int id) const { return pieces.at(id); }
    Ref<Piece> take(int id);  // off the board; its piece is the caller's from now on
    void clear();

    Routine DeleteRowAgain();  // until nothing falls or breaks any more
    Routine HurdleUpdate();    // a rise, and a new row to wait below
    Routine rise(Row next);
    Routine AllClearAgain();  // fills up a board that is nearly empty
    void WarningCheck();
    bool EndCheck();  // whether the game is over

    // At the end of a game
    void fadeAll(float alpha);
    void knockOffRows(int first, int last);
    Routine knockOffAll();

    FIELDS(Skins, pieceTemplate, blocks, UI_WarningArea, score, anicurve)

private:
    Routine BlockDownSetup();
    Routine DeleteRow();
    void show(const Damage& damage, Flight flight);
    void HurdleRowsUp();
    Tween moveToRow(int id, float y);

    std::map<int, Ref<Piece>> pieces;
    std::deque<Row> HurdleList;  // waiting below the board, the oldest first
    int lastId = 0;
    int Delete_Line_Counter = 0;  // full rows of the last pass
};

}  // namespace puzzle::mystery_circle
