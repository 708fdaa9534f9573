#include "games/board/gomoku/gobang_game.h"

#include <algorithm>
#include <iterator>

#include "games/board/gomoku/gobang_computer.h"

namespace board::gomoku {

namespace {

constexpr float pauseAfterStone = 0.3f;  // seconds

const GobangAILevelOne levelOne;
const GobangAILevelTwo levelTwo;
const GobangAILevelThree levelThree;
const GobangAILevelOne* const computers[] = {&levelOne, &levelTwo, &levelThree};
constexpr int lastPlayer = firstGobangComputer + int(std::size(computers)) - 1;

}  // namespace

std::optional<GobangPoint> gobangPointAt(float x, float y) {
    const float column = x + 7.5f, row = y + 7.5f;
    // A tap just outside the left and lower edges still counts.
    if (!(column > -1 && column < 15 && row > -1 && row < 15)) return {};
    return GobangPoint{int(column), int(row)};
}

// The numbers come from stored settings.
GobangGame::GobangGame(int blackPlayer, int whitePlayer)
    : blackPlayer(std::clamp(blackPlayer, 0, lastPlayer)),
      whitePlayer(std::clamp(whitePlayer, 0, lastPlayer)) {}

void GobangGame::frame(float seconds, std::optional<GobangPoint> tapped) {
    timer += seconds;
    if (!gameStart || timer <= pauseAfterStone) return;

    const int player = playerOf(turn);
    if (player < firstGobangComputer) {
        if (tapped && PlayChess(*tapped)) timer = 0;
        return;
    }
    const GobangAILevelOne* computer = computers[player - firstGobangComputer];
    const bool opening = chessStack.empty();
    const auto point = computer->PlayeChess(grid, turn);
    if (!point || !PlayChess(*point)) return;
    const bool playAtOnce = computer == &levelThree && !opening;  // the child need not wait after its answer
    if (!playAtOnce) timer = 0;
}

bool GobangGame::PlayChess(GobangPoint point) {
    if (grid[point] != ChessType::Watch) return false;
    grid[point] = turn;
    chessStack.push_back(point);
    if (CheckWinner(grid, point)) {
        won = turn;
        gameStart = false;
    }
    turn = otherColour(turn);
    return true;
}

void GobangGame::RetractChess() {
    if (chessStack.size() < 2) return;
    for (int stone = 0; stone < 2; stone++) {
        grid[chessStack.back()] = ChessType::Watch;
        chessStack.pop_back();
    }
}

}  // namespace board::gomoku
