/*
 * Checks neighbour lists, floods, shortest ways and the layout of places on a grid of cells. The
 * expected lists are compared with their order, so a changed order of steps breaks these tests as
 * much as a wrong cell does. Rows of text are turned into walls to give the maps for floods and
 * ways.
 */
#include "games/kit/cell_board.h"

#include <gtest/gtest.h>

namespace {
using Cells = std::vector<Cell>;

// The first string is row y = 0 and gives the width, so there must be one and none may be shorter.
CellBoard<bool> wallsOf(const std::vector<std::string>& rows) {
    CellBoard<bool> walls(int(rows[0].size()), int(rows.size()));
    for (Cell cell : walls.cells()) walls[cell] = rows[cell.y][cell.x] == '#';
    return walls;
}
}  // namespace

TEST(CellBoard, EndsAtItsEdges) {
    CellBoard<int> board(3, 2);
    EXPECT_EQ(board.neighbours({2, 0}), (Cells{{1, 0}, {2, 1}}));
    EXPECT_EQ(board.neighbours({0, 0}, eightAround), (Cells{{0, 1}, {1, 1}, {1, 0}}));
    EXPECT_THROW((board[{3, 0}]), std::out_of_range);  // not the first of the next row
}

TEST(CellBoard, HexagonsAreNeighboursOfEachOther) {
    CellBounds board{5, 5};
    EXPECT_EQ(board.neighbours({2, 3}, hexSides), (Cells{{2, 4}, {3, 3}, {3, 2}, {2, 2}, {1, 2}, {1, 3}}));
    // {2, 3} reaches {1, 2}, so {1, 2} must reach one row up to {2, 3}. The offsets therefore
    // differ between columns; one set for both would fail here.
    for (Cell cell : board.cells())
        for (Cell other : board.neighbours(cell, hexSides)) {
            Cells back = board.neighbours(other, hexSides);
            EXPECT_EQ(std::count(back.begin(), back.end(), cell), 1);
        }
}

TEST(CellBoard, FloodsAndWaysGoAroundWalls) {
    CellBoard<bool> walls = wallsOf({"...#.",  //
                                     ".#.#.",  //
                                     "....#"});
    auto open = [&](Cell cell) { return !walls[cell]; };
    EXPECT_EQ(flood(walls, {{4, 0}}, open), (Cells{{4, 0}, {4, 1}}));
    // Across the corner {4, 1} touches {3, 2}, which opens the rest: 15 cells less 4 walls.
    EXPECT_EQ(flood(walls, {{4, 0}}, open, eightAround).size(), 11u);
    EXPECT_EQ(shortestWay(walls, {0, 0}, {4, 0}, open), Cells{});
    EXPECT_EQ(shortestWay(walls, {1, 1}, {1, 1}, open), (Cells{{1, 1}}));  // a start may be a wall

    // The order of the steps chooses between equal ways.
    constexpr Cell uprightFirst[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};
    EXPECT_EQ(shortestWay(walls, {0, 0}, {2, 2}, open), (Cells{{0, 0}, {0, 1}, {0, 2}, {1, 2}, {2, 2}}));
    EXPECT_EQ(shortestWay(walls, {0, 0}, {2, 2}, open, uprightFirst),
              (Cells{{0, 0}, {1, 0}, {2, 0}, {2, 1}, {2, 2}}));
}

TEST(CellBoard, PlacesLeadBackToTheirCells) {
    CellLayout layout{{4, 3}, {100, -80}, {10, 20}};
    // x: 10 - 1.5 * 100 = -140; y: 20 + 1 * 80 = 100, as the row step is negative.
    EXPECT_EQ(layout.place({0, 0}), Vec2(-140, 100));
    for (Cell cell : layout.board.cells())
        for (Vec2 off : {Vec2(49, 39), Vec2(-49, -39)})
            EXPECT_EQ(layout.cellAt(layout.place(cell) + off), cell);
    // The edge is at -190. Cutting -0.01 of a column towards zero would give column 0.
    EXPECT_EQ(layout.cellAt({-191, 100}), std::nullopt);  // just left of the board is not column 0
}
