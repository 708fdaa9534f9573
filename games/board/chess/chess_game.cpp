#include "games/board/chess/chess_game.h"

namespace board::chess {

namespace {

constexpr float answerAfter = 0.2f;  // seconds

constexpr const char* redToMove = "红方走";
constexpr const char* blackToMove = "黑方走";
constexpr const char* blackToMoveAfterLoss = "黑色走";
constexpr const char* computerThinks = "对方正在思考";

// By the code of the piece that gives check; the others never do.
// clang-format off
constexpr const char* checkTips[] = {
    nullptr,
    nullptr, "帅被車将军了", "帅被马将军了", "帅被炮将军了", nullptr, nullptr, "帅被卒将军了",
    nullptr, "将被車将军了", "将被马将军了", "将被炮将军了", nullptr, nullptr, "将被兵将军了",
};
// clang-format on

}  // namespace

void ChineChessGame::ResetGame(ChessPeople newPeople, int level) {
    Replay();
    people = newPeople;
    currentLevel = level;
    over = false;
    tipText = redToMove;
}

void ChineChessGame::Replay() {
    board = start;
    chessSteps.clear();
    marks = {};
    chessMove = true;
    over = true;
}

void ChineChessGame::ClickCheck(ChessSteps square) {
    if (over || computerToMove()) return;
    marks.canMove.clear();
    marks.canTake.reset();

    const int chess = board[square];
    if (chess && ChineChessRules::IsRed(chess) == chessMove) {
        marks.selected = square;
        for (const ChessSteps to : ChineChessRules::targets(board, square))
            if (board[to]) marks.canTake = to;
            else marks.canMove.push_back(to);
    } else if (marks.selected && ChineChessRules::IsValidMove(board, *marks.selected, square)) {
        play({*marks.selected, square, board[*marks.selected], chess});
        if (computerToMove()) {
            tipText = computerThinks;
            pause = answerAfter;
        }
    }
}

void ChineChessGame::frame(float seconds) {
    if (!computerToMove()) return;
    pause -= seconds;
    if (pause > 0) return;

    if (const auto move = ChineChessSearchEngine().SearchAGoodMove(board, currentLevel)) play(*move);
    else win(ChessWinner::Red);
}

void ChineChessGame::play(const Chess& move) {
    const bool takes = move.chessTwoID;
    sounds.push_back(takes ? ChessSound::Take : ChessSound::Move);
    chessSteps.push_back(move);
    move.make(board);
    marks = {.lastPosition = move.from};
    chessMove = !chessMove;
    tipText = chessMove ? redToMove : takes ? blackToMoveAfterLoss : blackToMove;
    JudgeIfCheckmate();
}

void ChineChessGame::takeBack() {
    chessSteps.back().unmake(board);
    chessSteps.pop_back();
    chessMove = !chessMove;
}

void ChineChessGame::ResetChess() {
    if (computerToMove()) return;
    marks = {};
    if (chessSteps.empty()) return;

    takeBack();
    if (people == ChessPeople::Computer) {
        if (!chessMove) takeBack();  // that was the computer's answer: the player's own move goes too
        over = false;
    }
    tipText = chessMove ? redToMove : blackToMove;
    if (people == ChessPeople::Computer) JudgeIfCheckmate();
}

// The game ends when a king has been taken. Until then every piece that gives check to either king is
// announced.
void ChineChessGame::JudgeIfCheckmate() {
    const auto black = ChineChessRules::findKing(board, blackKing);
    const auto red = ChineChessRules::findKing(board, redKing);
    if (!black) return win(ChessWinner::Red);
    if (!red) return win(ChessWinner::Black);

    forEachSquare([&](ChessSteps from) {
        const int chess = board[from];
        const ChessSteps king = ChineChessRules::IsRed(chess) ? *black : *red;
        if (checkTips[chess] && ChineChessRules::IsValidMove(board, from, king)) {
            sounds.push_back(ChessSound::Check);
            tipText = checkTips[chess];
        }
    });
}

void ChineChessGame::win(ChessWinner side) {
    const bool lost = side == ChessWinner::Black && people == ChessPeople::Computer;
    sounds.push_back(lost ? ChessSound::Lost : ChessSound::Won);
    winner = side;
    over = true;
}

}  // namespace board::chess
