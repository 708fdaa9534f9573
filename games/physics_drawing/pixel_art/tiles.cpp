/*
 * Turns a motif into pixels, pixels into numbered tiles, and keeps count while they are painted.
 * The constructor finds the colours and the tiles in one walk, column by column from below; stored
 * progress relies on this order, as it has one sign for each tile and no places. Paint() is the
 * only stroke, and it lowers the count from which open(), left() and GetSelectedNumber() get their
 * answers.
 */
#include "games/physics_drawing/pixel_art/tiles.h"

#include <cmath>
#include <numeric>

namespace physics_drawing::pixel_art {
namespace {
constexpr float buttonWidth = 70;
constexpr int fewestColumns = 5, mostRows = 2;

Color colorOf(const uint8_t* pixel) {
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}
}  // namespace

Pixels Motif::pixels() const {
    const int side = int(rows.size());
    Pixels result(side, side);
    for (int y = 0; y < side; y++)
        for (int x = 0; x < side; x++) {
            // A row shorter than the number of rows makes at() throw.
            const char letter = rows[size_t(y)].at(size_t(x));
            // The pixel stays as it was made; it has to be clear for Tiling to skip it.
            if (letter == '.') continue;
            const Color color = colors.at(size_t(letter - 'a'));
            uint8_t* pixel = result.at(x, y);
            // Rounds to the nearest: 0.5 becomes 128, where cutting off would give 127.
            for (float part : {color.r, color.g, color.b, 1.0f}) *pixel++ = uint8_t(std::lround(part * 255));
        }
    return result;
}

Tiling::Tiling(const Pixels& picture, std::string_view progress) : size(picture.width) {
    places.assign(size_t(size * size), -1);
    for (int x = 0; x < size; x++)
        for (int y = 0; y < std::min(size, picture.height); y++) {
            // Pixels count from the top, tiles from below: with a height of 3, y = 0 reads row 2.
            const Color color = colorOf(picture.at(x, picture.height - 1 - y));
            if (color.a == 0 || color == Color::white) continue;
            auto known = std::ranges::find(colors, color);
            if (known == colors.end()) known = colors.insert(known, color);
            // With a size of 3, the tile at (2, 1) has its index at place 7.
            places[size_t(x * size + y)] = int(tiles.size());
            tiles.push_back({.x = x, .y = y, .color = color, .number = int(known - colors.begin()) + 1});
        }
    numTiles.resize(colors.size());
    // Decided before any sign is read, so a text that is too short is never read past its end.
    const bool stored = progress.size() >= tiles.size();
    for (size_t i = 0; i < tiles.size(); i++) {
        tiles[i].isPainted = stored && progress[i] != '0';
        if (!tiles[i].isPainted) numTiles[size_t(tiles[i].number - 1)]++;
    }
}

Stroke Tiling::Paint(int index, int number) {
    P_A_Tile& tile = tiles.at(size_t(index));
    if (tile.isPainted || (tile.isErrored && tile.errorNumber == number)) return Stroke::none;
    // The right number also takes away an earlier error.
    tile.isErrored = tile.number != number;
    if (tile.isErrored) {
        tile.errorNumber = number;
        // Throws for a number that has no colour.
        tile.errorColor = colors.at(size_t(number - 1)).withAlpha(0.5f);
        return Stroke::wrong;
    }
    tile.isPainted = true;
    numTiles[size_t(number - 1)]--;
    return Stroke::right;
}

int Tiling::tileAt(int x, int y) const {
    return x < 0 || y < 0 || x >= size || y >= size ? -1 : places[size_t(x * size + y)];
}

int Tiling::open() const { return std::accumulate(numTiles.begin(), numTiles.end(), 0); }

std::vector<int> Tiling::GetCompletePainting() const {
    std::vector<int> done;
    for (int number = 1; number <= int(colors.size()); number++)
        if (left(number) == 0) done.push_back(number);
    return done;
}

int Tiling::GetSelectedNumber() const {
    for (int number = 1; number <= int(colors.size()); number++)
        if (left(number) > 0) return number;
    return -1;
}

std::string Tiling::progress() const {
    std::string text;
    for (const P_A_Tile& tile : tiles) text += tile.isPainted ? '1' : '0';
    return text;
}

P_A_BottomInfo bottomInfo(float width, int colours) {
    P_A_BottomInfo info;
    info.width = width;
    info.column = std::max(fewestColumns, int(std::ceil(width / buttonWidth)));
    info.cellSize = width / float(info.column);
    // Rounds up: 23 colours in rows of 10 make (23 + 9) / 10 = 3.
    const auto partsOf = [&](int size) { return (colours + size - 1) / size; };
    info.row = std::min(mostRows, partsOf(info.column));
    // Without colours there are 0 rows; the 1 keeps the division from being by zero, and 0 pages
    // come out.
    info.numGrids = partsOf(info.column * std::max(info.row, 1));
    return info;
}

}  // namespace physics_drawing::pixel_art
