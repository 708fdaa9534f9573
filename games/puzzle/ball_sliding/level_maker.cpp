/*
 * Makes levels backwards: it lays out a solved board, scrambles it with legal moves and keeps the
 * result only if the solver needs exactly the planned number of moves. The solver is a best-first
 * search, steered by a guess at the moves left, so its solution is short but not proven to be the
 * shortest. That same guess also sorts out lopsided boards before the costly search. One random
 * generator runs through the whole file of levels, so the order of its calls decides what comes
 * out.
 */
#include "games/puzzle/ball_sliding/level_maker.h"

#include <queue>
#include <unordered_set>

#include "games/kit/list_text.h"
#include "games/puzzle/openings/way_maker.h"

namespace puzzle::ball_sliding {
namespace {
using Kind = Tile::Kind;

constexpr size_t mostPositions = 20000;  // a level that needs more thought is none for children
constexpr int mostStars = 3;

// What grows from a pack's first level to its last.
struct Span {
    float first, last;
    // A fractional end shifts the step between whole numbers: {3, 4.4} still ends at 4, but
    // reaches it at about 0.36 of the way instead of halfway.
    int at(float progress) const { return rounded(mix(first, last, progress)); }
};
struct Plan {
    Mode mode;
    int pack;
    Span columns, rows;
    Span track;      // tiles between start and goal
    Span freeCells;  // at most
    Span fixed;      // tiles that never move
    Span moves;      // of the solver
    float turning;   // part of the other tiles
};
constexpr Plan plans[] = {
    {STANDART_MODE, 1, {3, 4.4f}, {3, 4.1f}, {3, 6}, {4, 4}, {0, 1}, {1, 6}, 0},
    {STANDART_MODE, 2, {4, 4}, {4, 4}, {5, 8}, {5, 3}, {0, 2}, {5, 10}, 0},
    {STANDART_MODE, 3, {4.2f, 5.2f}, {4, 4}, {6, 11}, {4, 4}, {1, 3}, {8, 14}, 0},
    {STANDART_MODE, 4, {5, 5}, {4.3f, 5.3f}, {9, 14}, {5, 4}, {2, 4}, {12, 20}, 0},
    {ROTATION_MODE, 1, {3, 5.2f}, {3, 4.4f}, {3, 12}, {0, 0}, {0, 2}, {1, 16}, 1},
    {ROTATION_MODE, 2, {4, 5.4f}, {4, 5}, {6, 15}, {4, 3}, {0, 2}, {7, 24}, 0.55f},
};

std::vector<Move> allMoves(const TileBoard& board) {
    std::vector<Move> moves;
    for (Cell cell : board.cells()) {
        if (board.allows({cell})) moves.push_back({cell});
        for (Side side : allSides)
            if (board.allows({cell, side})) moves.push_back({cell, side});
    }
    return moves;
}

// One character a cell: the track's bits, 16 for a star, 32 for a free cell. Track bits 5 with a
// star give 21. The kind is left out, so boards that differ only in kind count as the same
// position.
std::string fingerprint(const TileBoard& board) {
    std::string print;
    for (Cell cell : board.cells())
        print += char(board[cell].track.bits | board[cell].hasStar << 4 | board[cell].isFree() << 5);
    return print;
}

// A guess at the moves that are left until the cells of a way look as they do in the aim.
int movesLeft(const TileBoard& board, const TileBoard& aim, const std::vector<Cell>& way) {
    auto fits = [](const Tile& tile, const Tile& wanted) {
        return tile.kind == wanted.kind && tile.track == wanted.track && tile.hasStar == wanted.hasStar;
    };
    const std::vector<Cell> cells = board.cells();
    CellBoard<bool> spokenFor(board.columns, board.rows);
    for (Cell cell : way) spokenFor[cell] = fits(board[cell], aim[cell]);

    int moves = 0;
    for (Cell cell : way) {
        if (fits(board[cell], aim[cell])) continue;
        if (aim[cell].isRotatable()) {
            // Ends only if the tile can be turned into the wanted track, so the board must come
            // from the aim by legal moves.
            for (Openings track = board[cell].track; track != aim[cell].track; track = track.turned())
                moves++;
            continue;
        }
        // Tiles that don't fit or are taken get columns + rows, more than the longest real
        // distance, which is two less.
        auto distance = [&](Cell from) {
            if (spokenFor[from] || !fits(board[from], aim[cell])) return board.columns + board.rows;
            return std::abs(from.x - cell.x) + std::abs(from.y - cell.y);
        };
        const Cell nearest = std::ranges::min(cells, {}, distance);
        // One more move if another tile must first leave the cell: a fitting tile two cells away
        // and an occupied cell make 3.
        moves += distance(nearest) + !board[cell].isFree();
        spokenFor[nearest] = true;
    }
    return moves;
}

std::optional<TileBoard> solvedBoard(const Plan& plan, float progress, Random& chance) {
    TileBoard board(plan.columns.at(progress), plan.rows.at(progress));
    CellBoard<Openings> tracks(board.columns, board.rows);
    const std::vector<Cell> way =
        windingWay(tracks, pick(board.cells(), chance), plan.track.at(progress) + 1, chance);
    if (way.empty()) return {};
    openAlong(tracks, way);

    for (Cell cell : board.cells()) {
        // The chance of a stray track runs from 10% to 60% over a pack of sliding tiles, and from
        // 40% to 90% where every tile turns.
        board[cell] = {randomChance(plan.turning, chance) ? Kind::turning : Kind::sliding, tracks[cell]};
        // Tracks that lead nowhere; there are few of them in the first levels of a pack.
        if (tracks[cell].count() == 0 && randomChance(0.1f + progress * 0.5f + plan.turning * 0.3f, chance))
            board[cell].track = openingsOf(pick({"└", "└", "│"}, chance)).turned(randomInt(0, 4, chance));
        // Turning a blank tile would change nothing, so it slides where there is room for that and
        // is fixed where there is none.
        if (board[cell].isRotatable() && board[cell].track.count() == 0)
            board[cell].kind = plan.freeCells.at(progress) > 0 ? Kind::sliding : Kind::fixed;
    }
    for (Cell cell : pickDistinct(board.cells(), plan.fixed.at(progress), chance))
        board[cell].kind = Kind::fixed;
    // Looks at `tracks`, which knows only the way, so tiles with stray tracks may be cleared too,
    // but the way stays whole.
    for (Cell cell : pickDistinct(tracks.findAll([](Openings track) { return track.count() == 0; }),
                                  plan.freeCells.at(progress), chance))
        board[cell] = {};
    for (Cell cell : pickDistinct(std::vector(way.begin() + 1, way.end() - 1), mostStars, chance))
        board[cell].hasStar = true;
    // The ends come last, because the choice of fixed tiles above may have fallen on them.
    board[way.front()].kind = Kind::start;
    board[way.back()].kind = Kind::goal;
    return board;
}

// Every move can be undone, so the way back is open.
TileBoard scrambled(TileBoard board, int times, Random& chance) {
    // Moves may cancel each other, so `times` is only an upper limit for the distance from the
    // solved board.
    for (int i = 0; i < times; i++)
        if (const std::vector<Move> moves = allMoves(board); !moves.empty()) board.make(pick(moves, chance));
    return board;
}

LevelTemplate makeLevel(const Plan& plan, int level, Random& chance) {
    const float progress = float(level - 1) / float(plan.mode.maxLevels - 1);
    const int wanted = plan.moves.at(progress);
    // Nothing but a fitting board ends this loop, so a plan must be attainable. The search comes
    // last, as it costs the most.
    while (true) {
        const std::optional<TileBoard> aim = solvedBoard(plan, progress, chance);
        if (!aim) continue;
        const TileBoard board = scrambled(*aim, randomInt(wanted, wanted * 6, chance), chance);
        if (!board.wholeTrack().empty()) continue;
        // So that the work lies all along the track, and not in one jammed corner.
        const int guess = movesLeft(board, *aim, aim->wholeTrack());
        // For 10 wanted moves, guesses from 6 to 15 pass.
        if (guess < wanted * 2 / 3 || guess > wanted * 3 / 2) continue;
        const std::vector<Move> moves = solve(board, *aim);
        // A search that gave up returns no moves and is turned down here too, since each plan asks
        // for at least one.
        if (int(moves.size()) == wanted)
            return LevelTemplate::of(levelName(plan.mode, plan.pack, level), board, moves);
    }
}

}  // namespace

std::vector<Move> solve(const TileBoard& board, const TileBoard& aim) {
    struct Position {
        TileBoard board;
        std::vector<Move> moves;
    };
    const std::vector<Cell> way = aim.wholeTrack();
    const int stars = starsOn(board, board.cells());
    // A deque, because `from` below refers into it while new positions are added at the end; a
    // vector could move them and leave the reference dangling.
    std::deque<Position> positions{{board, {}}};
    std::unordered_set<std::string> seen{fingerprint(board)};
    using Waiting =
        std::pair<int, int>;  // the promise of a position, and its number: the newest of equals first
    std::priority_queue<Waiting> waiting;
    waiting.push({0, 0});

    while (!waiting.empty() && positions.size() < mostPositions) {
        const Position& from = positions[waiting.top().second];
        waiting.pop();
        for (Move move : allMoves(from.board)) {
            Position next = from;
            next.board.make(move);
            next.moves.push_back(move);
            if (!seen.insert(fingerprint(next.board)).second) continue;
            if (const std::vector<Cell> track = next.board.wholeTrack(); !track.empty()) {
                if (starsOn(next.board, track) == stars) return next.moves;
                continue;  // the ball would roll off without a star
            }
            // Moves made plus moves guessed, negated because the queue hands out the largest
            // first: 4 made and 5 left give -9, which goes before -10. The size is the index the
            // position gets in the next line, so it must be read before the push.
            waiting.push({-int(next.moves.size()) - movesLeft(next.board, aim, way), int(positions.size())});
            positions.push_back(std::move(next));
        }
    }
    return {};
}

int starsOn(const TileBoard& board, const std::vector<Cell>& way) {
    return int(std::ranges::count_if(way, [&](Cell cell) { return board[cell].hasStar; }));
}

std::string levelsFile() {
    std::string file = "# Written by level_maker.cpp; tile_board.h explains the signs.\n";
    // A fixed seed repeats the same levels, but a change to one plan also shifts the random
    // numbers for the levels after it.
    Random chance(1);
    for (const Plan& plan : plans)
        for (int number = 1; number <= plan.mode.maxLevels; number++) {
            const LevelTemplate level = makeLevel(plan, number, chance);
            file += formatText("- {{name: {}, tiles: {}, tracks: {}, solution: {}}}\n", level.name,
                               quotedListText(level.tiles), quotedListText(level.tracks), level.solution);
        }
    return file;
}

}  // namespace puzzle::ball_sliding
