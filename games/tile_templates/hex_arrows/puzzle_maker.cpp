#include "games/tile_templates/hex_arrows/puzzle_maker.h"

namespace tile_templates::hex_arrows {
namespace {
constexpr int solverTries = 30;
}

Puzzle::Puzzle(const StrongestLevelData& level)
    : board(level.levelElements.columns, level.levelElements.rows), moves(level.moves) {
    for (Cell cell : board.cells()) {
        const StrongestLevelElementData& element = level.levelElements[cell];
        board[cell] = {element.type != ElementType::Empty, {}, element.interactableObjectData};
        if (element.type != ElementType::Tile) continue;
        Tile& tile = board[cell].tile.emplace(Tile{cell, element.direction});
        for (auto [type, amount] : element.tileEffects) {
            if (type == EffectType::Ice) tile.ice = amount;
            if (type == EffectType::Chain) tile.keys = amount;
            if (type == EffectType::Unknown && amount < moves) tile.showsAt = amount;
        }
    }
}

std::vector<Cell> Puzzle::tiles() const {
    return board.findAll([](const Place& place) { return place.tile.has_value(); });
}

std::vector<Cell> Puzzle::rotators() const {
    return board.findAll([](const Place& place) { return place.object.isRotator(); });
}

TilePath Puzzle::pathFrom(Cell cell, Direction direction) const {
    return findPath(cell, direction, [this](Cell at) {
        if (!board.contains(at)) return CellSight();
        return CellSight{
            .floor = board[at].floor, .tile = board[at].tile.has_value(), .object = board[at].object};
    });
}

bool Puzzle::canMove(Cell cell) const {
    const std::optional<Tile>& tile = board[cell].tile;
    return tile && !tile->held() && pathFrom(cell, tile->direction).status != PathStatus::Blocked;
}

void Puzzle::tap(Cell cell) {
    // Effects hear of a tile before its move is counted, and of a rotator after.
    if (board[cell].tile) {
        passTurn();
        moves--;
        slide(cell);
    } else {
        moves--;
        passTurn();
        rotate(cell);
    }
}

void Puzzle::slide(Cell cell) {
    Tile tile = *std::exchange(board[cell].tile, std::nullopt);
    const TilePath path = pathFrom(cell, tile.direction);
    for (Cell step : path.cells) {
        if (!board.contains(step)) return;
        Place& place = board[step];
        tile.direction = place.object.GetOverridedDirection(tile.direction);
        switch (place.object.type) {
            case ObjectType::Stopper:
                place.tile = tile;
                break;
            case ObjectType::Key:
                place.object = {};
                deliverKey();
                break;
            case ObjectType::Bomb:
                place.object = {};
                for (Cell beside : board.neighbours(step, hexSides)) board[beside].tile.reset();
                break;
            default:
                break;
        }
    }
}

void Puzzle::rotate(Cell cell) {
    const std::vector<Cell> slots = board[cell].object.slotsAround(cell);
    for (size_t i = 1; i < slots.size(); i++) std::swap(board[slots[0]], board[slots[i]]);
}

void Puzzle::passTurn() {
    for (Cell cell : tiles()) {
        Tile& tile = *board[cell].tile;
        if (tile.ice > 0) tile.ice--;
        if (tile.showsAt >= moves) tile.showsAt.reset();
    }
}

void Puzzle::deliverKey() {
    keysFound++;
    auto rank = [](const Tile& tile) { return std::tuple(tile.keys, tile.home.y, tile.home.x); };
    Tile* nearest = nullptr;
    for (Cell cell : tiles()) {
        Tile& tile = *board[cell].tile;
        if (tile.keys > 0 && (!nearest || rank(tile) < rank(*nearest))) nearest = &tile;
    }
    if (nearest) nearest->keys--;
}

std::vector<Cell> playCarefully(const StrongestLevelData& level, Random& chance) {
    Puzzle puzzle(level);
    std::vector<Cell> taps;
    for (std::vector<Cell> choice; !(choice = puzzle.tiles()).empty();) {
        std::erase_if(choice, [&](Cell cell) { return !puzzle.canMove(cell); });
        if (choice.empty()) choice = puzzle.rotators();
        // The very last move is left alone: it loses at once unless its tile slides off the board.
        if (choice.empty() || puzzle.moves <= 1) return {};
        taps.push_back(pick(choice, chance));
        puzzle.tap(taps.back());
    }
    return taps;
}

std::vector<Cell> solve(const StrongestLevelData& level) {
    Random chance(1);
    for (int i = 0; i < solverTries; i++)
        if (std::vector<Cell> taps = playCarefully(level, chance); !taps.empty()) return taps;
    return {};
}

}  // namespace tile_templates::hex_arrows
