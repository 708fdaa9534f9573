#include <gmock/gmock.h>

#include "games/board/chess/chess_game.h"

namespace board::chess {

using testing::ElementsAre;

static ChessBoard boardWith(std::initializer_list<std::pair<ChessSteps, int>> pieces) {
    ChessBoard board;
    for (const auto& [square, chess] : pieces) board[square] = chess;
    return board;
}

static ChessBoard after(ChessBoard board, ChessSteps from, ChessSteps to) {
    Chess{from, to, board[from], board[to]}.make(board);
    return board;
}

// Pawns across the river, blocked horses and elephants, one advisor between the kings.
// clang-format off
static const ChessBoard middleGame = {{
     0,  0,  6,  0,  1,  5,  2,  0,  0,
     0,  0,  0,  0,  0,  0,  0,  0,  0,
     6,  0, 14,  0,  0,  5,  0,  0,  3,
     0,  0,  0,  0,  0,  0,  7,  0,  0,
    11,  0,  9,  0,  0, 14,  0,  0,  7,
    14,  0,  7, 10,  0,  0, 14,  0, 14,
     0,  0,  0,  0,  0,  0,  0,  0,  0,
     0,  0,  0,  0,  0,  0,  0,  0,  0,
     0,  0,  0,  4, 12,  2,  0,  0, 10,
     9,  0, 13,  0,  8, 12, 13,  0,  0,
}};
// clang-format on

static int countMoves(ChessBoard board, bool red, int depth) {
    if (depth == 0) return 1;
    if (!ChineChessRules::findKing(board, redKing) || !ChineChessRules::findKing(board, blackKing)) return 0;
    int count = 0;
    for (const Chess& move : ChineChessSearchEngine::CreatePossibleMove(board, red)) {
        move.make(board);
        count += countMoves(board, !red, depth - 1);
        move.unmake(board);
    }
    return count;
}

// The numbers were counted by a separate program that tries every pair of squares.
TEST(Chess, hasAsManyMovesAsCountedSeparately) {
    EXPECT_EQ(countMoves(startBoard, true, 1), 44);
    EXPECT_EQ(countMoves(startBoard, true, 3), 80288);
    EXPECT_EQ(countMoves(startBoard, false, 2), 1926);
    EXPECT_EQ(countMoves(middleGame, true, 2), 984);
    EXPECT_EQ(countMoves(middleGame, false, 2), 981);
}

TEST(Chess, weighsUpAPosition) {
    const struct {
        ChessBoard board;
        int black, red;  // with this side to move
    } cases[] = {
        {startBoard, 0, 0},
        {after(startBoard, {7, 7}, {7, 4}), 33, 15},
        {after(startBoard, {6, 4}, {4, 4}), -24, 120},
        {boardWith({{{0, 4}, 1}, {{9, 3}, 8}, {{5, 4}, 9}}), -1023, 18888},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(ChineChessSearchEngine::Eveluate(one.board, false), one.black);
        EXPECT_EQ(ChineChessSearchEngine::Eveluate(one.board, true), one.red);
    }
}

TEST(Chess, computerMovesByLevel) {
    const struct {
        ChessBoard board;
        int level;
        ChessSteps from, to;
    } cases[] = {
        {after(startBoard, {7, 7}, {7, 4}), 1, {2, 1}, {9, 1}},
        {after(startBoard, {7, 7}, {7, 4}), 2, {0, 1}, {2, 2}},
        {after(startBoard, {7, 7}, {7, 4}), 3, {2, 1}, {4, 1}},
        {middleGame, 3, {2, 0}, {4, 2}},
        {boardWith({{{0, 3}, 1}, {{9, 4}, 8}, {{5, 4}, 2}, {{5, 0}, 9}}),
         1,
         {5, 4},
         {9, 4}},  // king, not chariot
        {boardWith({{{0, 3}, 1}, {{9, 4}, 8}, {{5, 4}, 2}, {{5, 0}, 2}}),
         3,
         {5, 4},
         {9, 4}},  // now, though it cannot get away
    };
    for (const auto& one : cases) {
        const auto move = ChineChessSearchEngine().SearchAGoodMove(one.board, one.level);
        ASSERT_TRUE(move);
        EXPECT_EQ(move->from, one.from);
        EXPECT_EQ(move->to, one.to);
    }
}

TEST(ChessGame, twoPeoplePlayUntilAKingIsTaken) {
    ChineChessGame game;
    game.ClickCheck({7, 7});
    EXPECT_FALSE(game.markers().selected) << "the board is closed until a game starts";

    game.ResetGame(ChessPeople::Two);
    game.ClickCheck({3, 0});
    EXPECT_FALSE(game.markers().selected) << "red moves first";
    game.ClickCheck({7, 7});
    EXPECT_EQ(game.markers().selected, (ChessSteps{7, 7}));
    EXPECT_EQ(game.markers().canMove.size(), 11u);
    EXPECT_EQ(game.markers().canTake, (ChessSteps{0, 7}));
    game.ClickCheck({5, 5});
    EXPECT_EQ(game.markers().selected, (ChessSteps{7, 7})) << "after a wrong target another may be tried";
    game.ClickCheck({7, 4});
    EXPECT_EQ(game.tip(), "黑方走");
    EXPECT_EQ(game.markers().lastPosition, (ChessSteps{7, 7}));

    const auto move = [&](ChessSteps from, ChessSteps to) { game.ClickCheck(from), game.ClickCheck(to); };
    move({3, 0}, {4, 0});
    EXPECT_EQ(game.tip(), "红方走");
    move({7, 4}, {3, 4});
    EXPECT_EQ(game.tip(), "黑色走");
    game.takeSounds();
    move({0, 3}, {1, 4});
    EXPECT_EQ(game.tip(), "将被炮将军了") << "black has walked into check";
    EXPECT_THAT(game.takeSounds(), ElementsAre(ChessSound::Move, ChessSound::Check));

    move({3, 4}, {0, 4});
    EXPECT_EQ(game.takeWinner(), ChessWinner::Red);
    EXPECT_THAT(game.takeSounds(), ElementsAre(ChessSound::Take, ChessSound::Won));
    game.ResetChess();
    EXPECT_EQ((game.chessBoard()[{0, 4}]), blackKing);
    EXPECT_EQ(game.tip(), "红方走");
    EXPECT_TRUE(game.gameOver());

    game.ResetGame(ChessPeople::Two);
    EXPECT_EQ(game.chessBoard(), startBoard);
}

TEST(ChessGame, nothingDisturbsTheComputersAnswer) {
    ChineChessGame game;
    game.ResetGame(ChessPeople::Computer, 2);
    game.ClickCheck({7, 7});
    game.ClickCheck({7, 4});
    const ChessBoard moved = game.chessBoard();
    EXPECT_EQ(game.tip(), "对方正在思考");

    game.frame(0.1f);
    game.ClickCheck({3, 0});
    game.ClickCheck({4, 0});
    game.ResetChess();
    EXPECT_EQ(game.chessBoard(), moved);
    game.frame(0.15f);
    EXPECT_EQ(game.chessBoard(), after(moved, {0, 1}, {2, 2}));
    EXPECT_EQ(game.tip(), "红方走");

    game.ResetChess();
    EXPECT_EQ(game.chessBoard(), startBoard) << "the answer and the own move are taken back together";

    game.ClickCheck({7, 7});
    game.ClickCheck({7, 4});
    game.Replay();
    game.ResetGame(ChessPeople::Computer, 2);
    game.frame(1);
    EXPECT_EQ(game.chessBoard(), startBoard) << "no answer to a game that was left";
}

TEST(ChessGame, endsAgainstTheComputer) {
    // Red's chariot can take the king.
    ChineChessGame won(boardWith({{{0, 4}, 1}, {{9, 3}, 8}, {{5, 4}, 9}, {{0, 0}, 2}}));
    won.ResetGame(ChessPeople::Computer, 1);
    const ChessBoard before = won.chessBoard();
    won.ClickCheck({5, 4});
    won.ClickCheck({0, 4});
    EXPECT_EQ(won.takeWinner(), ChessWinner::Red);
    won.ResetChess();
    EXPECT_EQ(won.chessBoard(), before) << "only the own move was there to take back";
    EXPECT_FALSE(won.gameOver());

    // Red leaves its king open.
    ChineChessGame lost(boardWith({{{0, 3}, 1}, {{9, 4}, 8}, {{5, 4}, 2}, {{6, 0}, 14}}));
    lost.ResetGame(ChessPeople::Computer, 1);
    lost.ClickCheck({6, 0});
    lost.ClickCheck({5, 0});
    lost.takeSounds();
    lost.frame(1);
    EXPECT_EQ(lost.takeWinner(), ChessWinner::Black);
    EXPECT_THAT(lost.takeSounds(), ElementsAre(ChessSound::Take, ChessSound::Lost));

    // Black's king is walled in by its own advisors, and so are they.
    ChessBoard walledIn = boardWith({{{9, 4}, 8}, {{6, 0}, 14}});
    for (int x = 0; x < 3; x++)
        for (int y = 3; y <= 5; y++) walledIn[{x, y}] = x == 1 && y == 4 ? blackKing : 5;
    ChineChessGame stuck(walledIn);
    stuck.ResetGame(ChessPeople::Computer, 3);
    stuck.ClickCheck({6, 0});
    stuck.ClickCheck({5, 0});
    stuck.frame(1);
    EXPECT_EQ(stuck.takeWinner(), ChessWinner::Red);
}

}  // namespace board::chess
