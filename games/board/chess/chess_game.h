#pragma once
// A game of Chinese chess without its screen: taps go in, and what is to be shown can be read at any time.

#include <string>
#include <utility>
#include <vector>

#include "games/board/chess/chess_search.h"

namespace board::chess {

enum class ChessPeople { None, Computer, Two };  // red plays against the computer, or two people take turns
enum class ChessWinner { Red, Black };

// Places in the scene's list of clips.
enum class ChessSound { Move = 1, Take = 2, Check = 4, Won = 6, Lost = 7 };

// The marks on the board. They let taps through.
struct ChessMarkers {
    std::optional<ChessSteps> selected;      // round the piece that a person has chosen
    std::vector<ChessSteps> canMove;         // the empty squares it can go to
    std::optional<ChessSteps> canTake;       // what it can take; of several pieces the last one
    std::optional<ChessSteps> lastPosition;  // where the last move began
};

class ChineChessGame {
public:
    explicit ChineChessGame(const ChessBoard& start = startBoard) : start(start) {}

    void ResetGame(ChessPeople people, int level = 1);  // a new game; the computer has levels 1 to 3
    void Replay();                                      // takes everything back and closes the board

    void ClickCheck(ChessSteps square);  // a tap on a square or on the piece there
    void ResetChess();                   // the undo button
    void frame(float seconds);           // time passes: the computer may answer

    const ChessBoard& chessBoard() const { return board; }
    const ChessMarkers& markers() const { return marks; }
    const std::string& tip() const { return tipText; }
    bool gameOver() const { return over; }

    // What has happened since the last call.
    std::vector<ChessSound> takeSounds() { return std::exchange(sounds, {}); }
    std::optional<ChessWinner> takeWinner() { return std::exchange(winner, {}); }

private:
    bool computerToMove() const { return people == ChessPeople::Computer && !chessMove && !over; }
    void play(const Chess& move);
    void takeBack();
    void JudgeIfCheckmate();
    void win(ChessWinner side);

    ChessPeople people = ChessPeople::None;
    int currentLevel = 1;
    ChessBoard start, board = start;
    bool chessMove = true;  // red is to move
    bool over = true;
    float pause = 0;  // until the computer answers
    std::vector<Chess> chessSteps;

    ChessMarkers marks;
    std::string tipText;
    std::vector<ChessSound> sounds;
    std::optional<ChessWinner> winner;
};

}  // namespace board::chess
