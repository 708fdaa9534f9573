#pragma once
// The rules: pipes turn by quarters until the water gets from each source to its destination.
#include <map>

#include "engine/base/json.h"
#include "games/puzzle/openings/openings.h"

namespace puzzle::pipe_repair {

struct RepairExpertLevel {
    struct Path {
        int sourceIndex = 0, destinationIndex = 0;
        RECORD(sourceIndex, destinationIndex)
    };
    // Rows from the top, a line sign for each pipe. A dot is an empty cell, # one without a background.
    std::vector<std::string> cells;
    std::vector<Path> paths;
    RECORD(cells, paths)

    std::string pipeIdentifier(Cell cell) const;
    bool enableBackground(Cell cell) const { return pipeIdentifier(cell) != "#"; }
};

namespace RepairExpertGridUtil {
using Predecessors = std::map<int, int>;  // for each cell that the water reaches, where it comes from

// With `fill` the water spreads as far as it can; without, it stops at its destination.
Predecessors FindPath(const CellBoard<Openings>& cells, int from, int to, bool fill);
std::vector<int> GetGridPath(const Predecessors& map, int from, int to);  // empty when it never got there
}  // namespace RepairExpertGridUtil

struct PipeBoard {
    CellBoard<Openings> pipes;
    std::vector<RepairExpertLevel::Path> paths;

    PipeBoard() = default;
    PipeBoard(const RepairExpertLevel& level, CellBounds size);

    bool canTurn(Cell cell) const;  // any pipe but sources and destinations
    void RotatePaths(Cell cell) { pipes[cell] = pipes[cell].turned(); }

    struct Water {
        CellBoard<bool> reaches;
        bool complete = false;
    };
    Water water() const;
};

}  // namespace puzzle::pipe_repair
