#pragma once
// The rules: tiles slide into free cells or turn, until their track leads from the start to the goal.
#include "engine/base/json.h"
#include "games/puzzle/openings/openings.h"

namespace puzzle::ball_sliding {

struct Tile {
    enum class Kind : char { none = '.', start = 'a', goal = 'z', sliding = 's', fixed = 'f', turning = 't' };
    Kind kind = Kind::none;
    Openings track;  // closed all round on a solid tile
    bool hasStar = false;

    bool operator==(const Tile&) const = default;
    bool isFree() const { return kind == Kind::none; }
    bool isFixed() const { return kind != Kind::sliding; }
    bool isRotatable() const { return kind == Kind::turning; }
    bool isEnd() const { return kind == Kind::start || kind == Kind::goal; }
};

struct Move {
    Cell from;
    std::optional<Side> towards;  // none: the tile turns
};

struct TileBoard : CellBoard<Tile> {
    using CellBoard::CellBoard;

    bool allows(Move move) const;
    void make(Move move);
    Cell start() const;
    // The cells from the start to the goal; empty while the track is broken.
    std::vector<Cell> wholeTrack() const;
};

// A level as levels.data has it, in rows from the top.
struct LevelTemplate {
    std::string name;                 // "LP1_level-4"
    std::vector<std::string> tiles;   // the letters of Tile::Kind, capital with a star
    std::vector<std::string> tracks;  // line signs
    std::string solution;             // "5R 9T": the tile in cell 5 slides right, the one in cell 9 turns
    RECORD(name, tiles, tracks, solution)

    static LevelTemplate of(const std::string& name, const TileBoard& board, const std::vector<Move>& moves);
    TileBoard board() const;
    std::vector<Move> moves() const;  // that win with all stars
    TileBoard solved() const;
};

struct Mode {
    const char* key;
    int maxPacks, maxLevels;
};
inline constexpr Mode STANDART_MODE{"LP", 4, 40}, ROTATION_MODE{"RP", 2, 20};

std::string levelName(const Mode& mode, int pack, int level);  // both from 1

}  // namespace puzzle::ball_sliding
