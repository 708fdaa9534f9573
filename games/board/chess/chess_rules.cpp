#include "games/board/chess/chess_rules.h"

#include <algorithm>
#include <cstdlib>

#include "games/kit/holds.h"

namespace board::chess {

const std::array<const char*, 15> chessNames = {
    "",        "b_jiang", "b_ju", "b_ma",  "b_pao", "b_shi",   "b_xiang", "b_bing",
    "r_shuai", "r_ju",    "r_ma", "r_pao", "r_shi", "r_xiang", "r_bing",
};

// clang-format off
const ChessBoard startBoard = {{
     2,  3,  6,  5,  1,  5,  6,  3,  2,
     0,  0,  0,  0,  0,  0,  0,  0,  0,
     0,  4,  0,  0,  0,  0,  0,  4,  0,
     7,  0,  7,  0,  7,  0,  7,  0,  7,
     0,  0,  0,  0,  0,  0,  0,  0,  0,
     0,  0,  0,  0,  0,  0,  0,  0,  0,
    14,  0, 14,  0, 14,  0, 14,  0, 14,
     0, 11,  0,  0,  0,  0,  0, 11,  0,
     0,  0,  0,  0,  0,  0,  0,  0,  0,
     9, 10, 13, 12,  8, 12, 13, 10,  9,
}};
// clang-format on

namespace {

// The order of directions and jumps is the order of the moves, which decides between equally good ones.
constexpr ChessSteps directions[] = {{0, 1}, {0, -1}, {1, 0}, {-1, 0}};
constexpr ChessSteps horseJumps[] = {{2, 1}, {-2, 1}, {2, -1}, {-2, -1}, {1, 2}, {-1, 2}, {1, -2}, {-1, -2}};
constexpr ChessSteps elephantJumps[] = {{2, 2}, {-2, 2}, {2, -2}, {-2, -2}};

constexpr ChessSteps operator+(ChessSteps a, ChessSteps b) { return {a.x + b.x, a.y + b.y}; }

template <class Visit>
void forEachPalaceSquare(bool red, Visit visit) {
    const int top = red ? 7 : 0;
    for (int x = top; x < top + 3; x++)
        for (int y = 3; y <= 5; y++) visit(ChessSteps{x, y});
}

}  // namespace

std::optional<ChessSteps> ChineChessRules::findKing(const ChessBoard& position, int king) {
    const int top = king == redKing ? 7 : 0;
    for (int x = top; x < top + 3; x++)
        for (int y = 3; y <= 5; y++)
            if (position[{x, y}] == king) return ChessSteps{x, y};
    return {};
}

bool ChineChessRules::KingKill(const ChessBoard& position, ChessSteps from, ChessSteps to) {
    auto black = findKing(position, blackKing), red = findKing(position, redKing);
    if (!black || !red || to == *black || to == *red) return true;
    if (from == *black) black = to;
    if (from == *red) red = to;
    if (black->y != red->y) return true;
    for (ChessSteps between{black->x + 1, black->y}; between.x < red->x; between.x++)
        if (between == to || (position[between] && between != from)) return true;
    return false;
}

ChessSquares ChineChessRules::GetRelatePos(const ChessBoard& position, ChessSteps from) {
    ChessSquares found;
    const int chess = position[from];
    const bool red = IsRed(chess);
    const auto reach = [&](ChessSteps to) {
        if (KingKill(position, from, to)) found.add(to);
    };

    switch (chessKind(chess)) {
        case ChessKind::None:
            break;
        case ChessKind::King:
        case ChessKind::Advisor: {
            const bool straight = chessKind(chess) == ChessKind::King;
            forEachPalaceSquare(red, [&](ChessSteps to) {
                const int dx = std::abs(to.x - from.x), dy = std::abs(to.y - from.y);
                if (straight ? dx + dy == 1 : dx == 1 && dy == 1) reach(to);
            });
            break;
        }
        case ChessKind::Elephant:
            for (const ChessSteps jump : elephantJumps) {
                const ChessSteps to = from + jump, eye = from + ChessSteps{jump.x / 2, jump.y / 2};
                const bool ownHalf = red ? to.x >= 5 : to.x <= 4;
                if (to.onBoard() && ownHalf && !position[eye]) reach(to);
            }
            break;
        case ChessKind::Horse:
            for (const ChessSteps jump : horseJumps) {
                const ChessSteps to = from + jump, leg = from + ChessSteps{jump.x / 2, jump.y / 2};
                if (to.onBoard() && !position[leg]) reach(to);
            }
            break;
        case ChessKind::Chariot:
            for (const ChessSteps step : directions)
                for (ChessSteps to = from + step; to.onBoard(); to = to + step) {
                    found.add(to);
                    if (position[to]) break;
                }
            break;
        case ChessKind::Cannon:
            for (const ChessSteps step : directions) {
                ChessSteps to = from + step;
                for (; to.onBoard() && !position[to]; to = to + step) found.add(to);
                if (!to.onBoard()) continue;
                for (to = to + step; to.onBoard() && !position[to]; to = to + step) {
                }
                if (to.onBoard()) found.add(to);
            }
            break;
        case ChessKind::Pawn: {
            const bool acrossRiver = red ? from.x <= 4 : from.x >= 5;
            const ChessSteps steps[] = {{red ? -1 : 1, 0}, {0, 1}, {0, -1}};
            for (const ChessSteps step : steps)
                if ((from + step).onBoard() && (step.x || acrossRiver)) found.add(from + step);
            break;
        }
    }
    return found;
}

ChessSquares ChineChessRules::targets(const ChessBoard& position, ChessSteps from) {
    ChessSquares found;
    for (const ChessSteps to : GetRelatePos(position, from))
        if (!IsSameSide(position[from], position[to]) && KingKill(position, from, to)) found.add(to);
    return found;
}

bool ChineChessRules::IsValidMove(const ChessBoard& position, ChessSteps from, ChessSteps to) {
    const ChessSquares squares = targets(position, from);
    return holds(squares, to);
}

}  // namespace board::chess
