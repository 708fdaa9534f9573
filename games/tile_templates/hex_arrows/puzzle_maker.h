#pragma once
// A level in play without its screen, for a player who lets everything come to rest before the next tap.
#include "engine/base/random.h"
#include "games/tile_templates/hex_arrows/level_data.h"

namespace tile_templates::hex_arrows {

class Puzzle {
public:
    struct Tile {
        Cell home;  // where it stood at first
        Direction direction;
        int ice = 0, keys = 0;
        std::optional<int> showsAt{};  // its arrow is hidden until so many moves are left

        bool held() const { return ice > 0 || keys > 0 || showsAt; }
    };
    struct Place {
        bool floor = false;
        std::optional<Tile> tile;
        StrongestInteractableObjectData object;
    };
    CellBoard<Place> board;
    int moves;
    int keysFound = 0;

    explicit Puzzle(const StrongestLevelData& level);

    std::vector<Cell> tiles() const;
    std::vector<Cell> rotators() const;
    TilePath pathFrom(Cell cell, Direction direction) const;
    bool canMove(Cell cell) const;  // its tile is free and would not bump
    void tap(Cell cell);            // a tile that can move, or a rotator with floor all round

private:
    void slide(Cell cell);
    void rotate(Cell cell);
    void passTurn();
    void deliverKey();
};

// The taps of a careful player, who never bumps and turns a rotator only when no tile can move. Empty when
// that player loses.
std::vector<Cell> playCarefully(const StrongestLevelData& level, Random& chance);
std::vector<Cell> solve(const StrongestLevelData& level);  // the first of a few such games that is won

}  // namespace tile_templates::hex_arrows
