#pragma once
// A picture as tiles with numbers, and the rules of painting them.
#include "engine/base/json.h"
#include "engine/draw/picture.h"

namespace physics_drawing::pixel_art {

// As the data file has it: a letter for each tile, "a" for the first colour, a dot where there is none.
struct Motif {
    std::string name;  // what is painted is stored under it, so a picture that changes needs another one
    std::vector<Color> colors;
    std::vector<std::string> rows;  // square, from the top
    RECORD(name, colors, rows)

    Pixels pixels() const;
};

struct P_A_Tile {
    int x = 0, y = 0;  // from the lower left
    Color color;
    int number = 0;  // of its colour, from 1
    bool isPainted = false, isErrored = false;
    Color errorColor;  // the last wrong one
    int errorNumber = 0;
};

enum class Stroke { none, right, wrong };

class Tiling {
public:
    Tiling() = default;
    // `progress` has a sign for each tile, "0" for what isn't painted. One that is too short counts for
    // nothing.
    explicit Tiling(const Pixels& picture, std::string_view progress = {});

    int size = 0;                 // tiles a side
    std::vector<P_A_Tile> tiles;  // column by column, from below
    std::vector<Color> colors;    // number n is the one before n

    Stroke Paint(int index, int number);
    int tileAt(int x, int y) const;  // its index; -1 where there is none
    int left(int number) const { return numTiles[size_t(number - 1)]; }
    int open() const;  // of all numbers
    std::vector<int> GetCompletePainting() const;
    int GetSelectedNumber() const;  // the lowest that isn't done, or -1
    std::string progress() const;

private:
    std::vector<int> numTiles;  // not painted yet, for each number
    std::vector<int> places;    // of the tiles, by column
};

// How the colours lie at the lower edge of a canvas.
struct P_A_BottomInfo {
    float width = 0;
    int numGrids = 0, column = 0, row = 0;
    float cellSize = 0;
    float height() const { return cellSize * float(row); }
};
P_A_BottomInfo bottomInfo(float width, int colours);

}  // namespace physics_drawing::pixel_art
