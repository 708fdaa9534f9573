/*
 * Checks and plays single moves on a board, traces its track, and turns boards into level text and
 * back. of() writes a board with its moves, board() and moves() read the two again, and solved()
 * plays the one on the other. make() does not ask allows(), so its caller must know that the move
 * is legal.
 */
#include "games/puzzle/ball_sliding/tile_board.h"

#include <sstream>

#include "engine/base/text.h"

namespace puzzle::ball_sliding {
namespace {
constexpr std::string_view sideLetters = "URDL";  // in the order of Side
constexpr char turnLetter = 'T';
}  // namespace

bool TileBoard::allows(Move move) const {
    const Tile& tile = (*this)[move.from];
    // A move without a side is a turn. A turning tile cannot slide as well, for isFixed() holds
    // for every kind but sliding.
    if (!move.towards) return tile.isRotatable();
    const Cell to = move.from + stepTo(*move.towards);
    return !tile.isFixed() && contains(to) && (*this)[to].isFree();
}

void TileBoard::make(Move move) {
    Tile& tile = (*this)[move.from];
    // The swap takes kind, track and star along and leaves the free tile behind.
    if (move.towards) std::swap(tile, (*this)[move.from + stepTo(*move.towards)]);
    else tile.track = tile.track.turned();
}

Cell TileBoard::start() const {
    return find([](const Tile& tile) { return tile.kind == Tile::Kind::start; }).value();
}

// Follows the track from the start, where cameFrom is still empty and any open side will do. A
// dead end, the edge of the board, a neighbour that is closed towards this cell and a cell already
// on the way all give an empty result; without the last check a ring of track would be followed
// for ever.
std::vector<Cell> TileBoard::wholeTrack() const {
    std::vector<Cell> way{start()};
    std::optional<Side> cameFrom;
    while ((*this)[way.back()].kind != Tile::Kind::goal) {
        const Openings track = (*this)[way.back()].track;
        const Side* exit =
            std::ranges::find_if(allSides, [&](Side side) { return side != cameFrom && track.has(side); });
        if (exit == std::end(allSides)) return {};
        const Cell next = way.back() + stepTo(*exit);
        cameFrom = opposite(*exit);
        if (!contains(next) || !(*this)[next].track.has(*cameFrom) || std::ranges::count(way, next))
            return {};
        way.push_back(next);
    }
    return way;
}

LevelTemplate LevelTemplate::of(const std::string& name, const TileBoard& board,
                                const std::vector<Move>& moves) {
    LevelTemplate level{name, std::vector<std::string>(board.rows), std::vector<std::string>(board.rows)};
    for (Cell cell : board.cells()) {
        const Tile& tile = board[cell];
        level.tiles[cell.y] += char(tile.hasStar ? std::toupper(char(tile.kind)) : char(tile.kind));
        level.tracks[cell.y] += signOf(tile.track);
    }
    for (auto [from, towards] : moves)
        level.solution += formatText("{}{}{}", level.solution.empty() ? "" : " ", numberOf(board, from),
                                     towards ? sideLetters[int(*towards)] : turnLetter);
    return level;
}

TileBoard LevelTemplate::board() const {
    TileBoard board(int(tiles.at(0).size()), int(tiles.size()));
    for (Cell cell : board.cells()) {
        // Unsigned, because isupper and tolower are undefined for negative values.
        const unsigned char letter = tiles[cell.y].at(cell.x);
        board[cell] = {Tile::Kind(std::tolower(letter)), openingsOf(characters(tracks.at(cell.y)).at(cell.x)),
                       std::isupper(letter) != 0};
    }
    return board;
}

std::vector<Move> LevelTemplate::moves() const {
    const CellBounds size{int(tiles.at(0).size()), int(tiles.size())};
    std::vector<Move> moves;
    std::istringstream words(solution);
    int index = 0;
    // Reading the number stops at the letter: "5R 9T" gives 5 and R, then 9 and T. R has index 1
    // in sideLetters and so becomes Side(1).
    for (char letter = 0; words >> index >> letter;) {
        moves.push_back({cellNumbered(size, index)});
        if (letter != turnLetter) moves.back().towards = Side(sideLetters.find(letter));
    }
    return moves;
}

TileBoard LevelTemplate::solved() const {
    TileBoard result = board();
    for (Move move : moves()) result.make(move);
    return result;
}

std::string levelName(const Mode& mode, int pack, int level) {
    return formatText("{}{}_level-{}", mode.key, pack, level);
}

}  // namespace puzzle::ball_sliding
