#pragma once
// For tests: boards as lines of text, the top row first. A run of one sign is a block: B a bomb, S a stone.
#include <string>

#include "games/puzzle/mystery_circle/board.h"

namespace puzzle::mystery_circle {

using Drawing = std::vector<std::string>;

inline Row rowOf(const std::string& line) {
    Row row;
    for (int x = 0; x < gridWidth; x++) {
        if (line[x] == '.') continue;
        if (x > 0 && line[x] == line[x - 1]) row.back().width++;
        else row.push_back({x, 1, line[x] == 'B' ? Kind::BOMB : line[x] == 'S' ? Kind::STONE : Kind::NOT});
    }
    return row;
}

// Ordinary blocks are all drawn as #.
inline Drawing drawingOf(const Board& board) {
    Drawing lines(board.blocks().empty() ? 0 : board.blocks().back().row + 1, std::string(gridWidth, '.'));
    for (const Block& one : board.blocks())
        lines[lines.size() - 1 - one.row].replace(one.column, one.width, one.width, "#BS"[int(one.kind)]);
    return lines;
}

}  // namespace puzzle::mystery_circle
