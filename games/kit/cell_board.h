#pragma once
// A board of cells without its screen: what lies where, neighbours, floods and shortest ways.
//
//     CellBoard<int> colors(10, 10);
//     auto group = flood(colors, {tapped}, [&](Cell cell) { return colors[cell] == colors[tapped]; });
//     auto way = shortestWay(walls, from, to, [&](Cell cell) { return !walls[cell]; });
#include <algorithm>
#include <cmath>
#include <optional>
#include <span>
#include <stdexcept>
#include <vector>

#include "engine/base/math.h"

// A column and a row, from 0; also the step from one cell to another.
struct Cell {
    int x = 0, y = 0;

    auto operator<=>(const Cell&) const = default;
    constexpr Cell operator+(Cell step) const { return {x + step.x, y + step.y}; }
    constexpr Cell operator-(Cell other) const { return {x - other.x, y - other.y}; }
    constexpr Cell operator*(int times) const { return {x * times, y * times}; }
};

// The steps to a cell's neighbours. Searches try them in their order, which decides between equal ways: a
// game that cares brings an array of its own.
struct CellSteps {
    std::span<const Cell> even, odd;  // by column: they differ for hexagons

    template <size_t count>
    constexpr CellSteps(const Cell (&all)[count]) : even(all), odd(all) {}
    constexpr CellSteps(std::span<const Cell> even, std::span<const Cell> odd) : even(even), odd(odd) {}
    constexpr std::span<const Cell> from(Cell cell) const { return cell.x & 1 ? odd : even; }
};
inline constexpr Cell fourSides[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};
inline constexpr Cell eightAround[] = {{0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};
// Hexagons in columns, the odd ones half a cell further along y; in the same sense as eightAround.
inline constexpr Cell evenHexSides[] = {{0, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}};
inline constexpr Cell oddHexSides[] = {{0, 1}, {1, 1}, {1, 0}, {0, -1}, {-1, 0}, {-1, 1}};
inline constexpr CellSteps hexSides{evenHexSides, oddHexSides};

// How far a board reaches.
struct CellBounds {
    int columns = 0, rows = 0;

    bool operator==(const CellBounds&) const = default;
    constexpr bool contains(Cell cell) const {
        return cell.x >= 0 && cell.x < columns && cell.y >= 0 && cell.y < rows;
    }
    std::vector<Cell> cells() const;                                             // row by row
    std::vector<Cell> neighbours(Cell cell, CellSteps steps = fourSides) const;  // those on the board
};

template <class Item>
class CellBoard : public CellBounds {
public:
    CellBoard() = default;
    CellBoard(int columns, int rows, const Item& each = {})
        : CellBounds{columns, rows}, slots(size_t(columns) * size_t(rows), Slot{each}) {}
    bool operator==(const CellBoard&) const = default;

    // Outside the board they throw.
    Item& operator[](Cell cell) { return slots[numberOf(cell)].item; }
    const Item& operator[](Cell cell) const { return slots[numberOf(cell)].item; }

    // The first cell, row by row, whose item passes the test; and all of them.
    template <class Test>
    std::optional<Cell> find(Test test) const {
        for (int i = 0; i < int(slots.size()); i++)
            if (test(slots[i].item)) return Cell{i % columns, i / columns};
        return {};
    }
    template <class Test>
    std::vector<Cell> findAll(Test test) const {
        std::vector<Cell> found = cells();
        std::erase_if(found, [&](Cell cell) { return !test((*this)[cell]); });
        return found;
    }

private:
    struct Slot {  // a plain vector could not hand out a bool&
        Item item;
        bool operator==(const Slot&) const = default;
    };
    size_t numberOf(Cell cell) const {
        if (!contains(cell)) throw std::out_of_range("a cell outside its board");
        return size_t(cell.y * columns + cell.x);
    }
    std::vector<Slot> slots;
};

// ---- Searches. They spread from their starts, whatever lies there, into the cells for which enters(cell).

struct CellSearch {
    static constexpr int unreached = -1;
    std::vector<Cell> reached;  // the starts, then the nearer ones first
    CellBoard<int> distances;   // in steps from the nearest start

    // From a start to this cell, with both; empty when it was not reached.
    std::vector<Cell> wayTo(Cell goal, CellSteps steps = fourSides) const;
};

template <class Enters>
CellSearch searchCells(const CellBounds& board, const std::vector<Cell>& starts, Enters enters,
                       CellSteps steps = fourSides) {
    CellSearch search{{}, {board.columns, board.rows, CellSearch::unreached}};
    auto isNew = [&](Cell cell) {
        return board.contains(cell) && search.distances[cell] == CellSearch::unreached;
    };
    auto reach = [&](Cell cell, int distance) {
        search.distances[cell] = distance;
        search.reached.push_back(cell);
    };
    for (Cell start : starts)
        if (isNew(start)) reach(start, 0);
    for (size_t i = 0; i < search.reached.size(); i++) {
        const Cell from = search.reached[i];
        for (Cell step : steps.from(from))
            if (isNew(from + step) && enters(from + step)) reach(from + step, search.distances[from] + 1);
    }
    return search;
}

template <class Enters>
std::vector<Cell> flood(const CellBounds& board, const std::vector<Cell>& starts, Enters enters,
                        CellSteps steps = fourSides) {
    return searchCells(board, starts, enters, steps).reached;
}

// With both ends; empty when there is none.
template <class Enters>
std::vector<Cell> shortestWay(const CellBounds& board, Cell from, Cell to, Enters enters,
                              CellSteps steps = fourSides) {
    return searchCells(board, {from}, enters, steps).wayTo(to, steps);
}

// ---- Where the cells of a square board lie: in the world, on a canvas, or as x and z on the ground.

struct CellLayout {
    CellBounds board;
    Vec2 pitch{1, 1};  // from cell to cell; with a negative y row 0 is the top one
    Vec2 middle{0, 0};

    Vec2 place(Cell cell) const;                   // of its middle; also for cells beside the board
    Cell nearest(Vec2 place) const;                // may lie beside the board
    std::optional<Cell> cellAt(Vec2 place) const;  // none beside the board
};
