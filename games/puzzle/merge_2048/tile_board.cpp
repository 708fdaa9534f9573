/*
 * Moves and merges the tiles, brings in new ones and notices when no move is left. A turn is
 * move() and then InitPosition(): the first leaves isNull and IsFail alone, the second brings them
 * up to date. Score grows only in slide(), when two tiles merge.
 */
#include "games/puzzle/merge_2048/tile_board.h"

#include "engine/base/log.h"

namespace puzzle::merge_2048 {

std::vector<Slide> TileBoard::move(Cell step) {
    std::vector<Cell> nearestFirst = gameLIst.cells();
    // Tiles nearest the edge go first, so that each finds the way before it already cleared.
    if (step.x + step.y > 0) std::ranges::reverse(nearestFirst);
    std::vector<Slide> slides;
    for (Cell cell : nearestFirst)
        if (std::optional<Slide> one = slide(cell, step)) slides.push_back(*one);
    return slides;
}

std::optional<Slide> TileBoard::slide(Cell from, Cell step) {
    if (!gameLIst[from]) return {};
    Cell to = from;
    while (gameLIst.contains(to + step) && !gameLIst[to + step]) to = to + step;

    if (const Cell ahead = to + step;
        gameLIst.contains(ahead) && gameLIst[ahead]->level == gameLIst[from]->level) {
        Tile& met = *gameLIst[ahead];
        // Two 0s make a 1, worth 4. With isShow they make a 2, worth 8, and the flag is spent.
        met.level += std::exchange(met.isShow, false) ? 2 : 1;
        Score += valueOf(met.level);
        gameLIst[from].reset();
        return Slide{from, ahead, met.level};
    }
    if (to == from) return {};
    std::swap(gameLIst[from], gameLIst[to]);
    return Slide{from, to};
}

std::optional<Cell> TileBoard::InitPosition(Tile fresh, Random& source) {
    std::vector<Cell> empty = gameLIst.findAll([](const std::optional<Tile>& tile) { return !tile; });
    std::optional<Cell> placed;
    if (isNull && !empty.empty()) {
        placed = pick(empty, source);
        gameLIst[*placed] = fresh;
        std::erase(empty, *placed);
    }
    isNull = !empty.empty();
    // CheckGameOver() reads every cell as a tile, so it is asked only when none is empty.
    IsFail = !isNull && CheckGameOver();
    return placed;
}

bool TileBoard::CheckGameOver() const {
    for (auto [step, found] : {std::pair{Cell{0, 1}, "Y轴有相邻"}, {Cell{1, 0}, "X轴有相邻"}})
        for (Cell cell : gameLIst.cells())
            if (gameLIst.contains(cell + step) && gameLIst[cell]->level == gameLIst[cell + step]->level) {
                logInfo(found);
                return false;
            }
    return true;
}

int TileBoard::highestLevel() const {
    int highest = 0;
    for (Cell cell : gameLIst.cells())
        if (gameLIst[cell]) highest = std::max(highest, gameLIst[cell]->level);
    return highest;
}

}  // namespace puzzle::merge_2048
