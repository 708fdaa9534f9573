#include "games/board/chess/chess_search.h"

#include <algorithm>

namespace board::chess {

namespace {

constexpr int noMove = -20000;  // also the widest window
constexpr int kingTaken = 19990;
constexpr int kingInReach = 18888;  // the side to move takes the king next

// By kind: none, king, chariot, horse, cannon, advisor, elephant, pawn.
constexpr int baseValue[] = {0, 10000, 900, 400, 450, 200, 200, 100};
constexpr int flexValue[] = {0, 0, 6, 12, 6, 1, 1, 1};  // for each square the piece can go to

// What a pawn gains across the river, by rows from the far back row.
constexpr int pawnBonus[5][9] = {
    {0, 0, 0, 0, 0, 0, 0, 0, 0},
    {90, 90, 110, 120, 120, 120, 110, 90, 90},
    {90, 90, 110, 120, 120, 120, 110, 90, 90},
    {70, 90, 110, 110, 110, 110, 110, 90, 70},
    {70, 70, 70, 70, 70, 70, 70, 70, 70},
};

int GetBingValue(ChessSteps square, int chess) {
    if (chessKind(chess) != ChessKind::Pawn) return 0;
    const int row = ChineChessRules::IsRed(chess) ? square.x : 9 - square.x;
    return row < 5 ? pawnBonus[row][square.y] : 0;
}

}  // namespace

std::optional<Chess> ChineChessSearchEngine::SearchAGoodMove(const ChessBoard& position, int depth) {
    unrealBoard = position;
    searchDepth = std::clamp(depth, 1, 7);
    bestStep.reset();
    PrincipalVariation(searchDepth, false, noMove, -noMove);
    return bestStep;
}

std::vector<Chess> ChineChessSearchEngine::CreatePossibleMove(const ChessBoard& position, bool red) {
    std::vector<Chess> moves;
    moves.reserve(64);
    for (int y = 0; y < 9; y++)
        for (int x = 0; x < 10; x++) {
            const ChessSteps from{x, y};
            const int chess = position[from];
            if (!chess || ChineChessRules::IsRed(chess) != red) continue;
            for (const ChessSteps to : ChineChessRules::targets(position, from))
                moves.push_back({from, to, chess, position[to]});
        }
    return moves;
}

// Looks at the first move with the whole window and at the others with an empty one, which only tells whether
// they are better; a better one is looked at again. Of equally good moves the first is kept.
int ChineChessSearchEngine::PrincipalVariation(int depth, bool red, int alpha, int beta) {
    const int taken = kingTaken + depth;  // the sooner the better, or the computer would put it off for ever
    if (!ChineChessRules::findKing(unrealBoard, redKing)) return red ? -taken : taken;
    if (!ChineChessRules::findKing(unrealBoard, blackKing)) return red ? taken : -taken;
    if (depth == 0) return Eveluate(unrealBoard, red);

    const bool root = depth == searchDepth;
    int best = noMove;
    bool first = true;
    for (const Chess& move : CreatePossibleMove(unrealBoard, red)) {
        if (best >= beta) break;
        alpha = std::max(alpha, best);
        move.make(unrealBoard);
        int value = -PrincipalVariation(depth - 1, !red, first ? -beta : -alpha - 1, -alpha);
        bool better = first || value > best;
        if (!first && value > alpha && value < beta) {
            value = -PrincipalVariation(depth - 1, !red, -beta, -value);
            better = true;
        }
        move.unmake(unrealBoard);
        if (better) {
            best = value;
            if (root) bestStep = move;
        }
        first = false;
    }
    return best;
}

int ChineChessSearchEngine::Eveluate(const ChessBoard& position, bool red) {
    ChessBoard guarded;
    std::array<int, 90> attackPos{}, flexPos{};
    const auto index = [](ChessSteps square) { return square.x * 9 + square.y; };
    bool kingInDanger = false;

    forEachSquare([&](ChessSteps from) {
        const int chess = position[from];
        if (!chess) return;
        for (const ChessSteps to : ChineChessRules::GetRelatePos(position, from)) {
            const int target = position[to];
            if (target && ChineChessRules::IsSameSide(chess, target)) {
                guarded[to] = true;
                continue;
            }
            flexPos[index(from)]++;
            if (!target) continue;
            attackPos[index(to)]++;
            if (chessKind(target) == ChessKind::King) kingInDanger |= ChineChessRules::IsRed(chess) == red;
            else  // an attack by a much dearer piece can count as none
                attackPos[index(to)] +=
                    ((baseValue[int(chessKind(target))] - baseValue[int(chessKind(chess))]) / 10 + 30) / 10;
        }
    });
    if (kingInDanger) return kingInReach;

    int total = 0;
    forEachSquare([&](ChessSteps square) {
        const int chess = position[square];
        if (!chess) return;
        const int kind = int(chessKind(chess)), half = baseValue[kind] / 16;
        const bool own = ChineChessRules::IsRed(chess) == red;
        int value =
            1 + baseValue[kind] + flexValue[kind] * flexPos[index(square)] + GetBingValue(square, chess);
        if (!attackPos[index(square)]) value += guarded[square] ? 5 : 0;
        else if (kind == int(ChessKind::King)) value -= 20;
        else if (own) value -= guarded[square] ? half : 2 * half;
        else value -= guarded[square] ? half : 10 * half;
        total += own ? value : -value;
    });
    return total;
}

}  // namespace board::chess
