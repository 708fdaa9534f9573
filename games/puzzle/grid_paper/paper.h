#pragma once
// A figure on grid paper, and the brush that copies it without ever lifting.
#include <string>
#include <vector>

#include "engine/base/json.h"
#include "games/kit/cell_board.h"

namespace puzzle::grid_paper {

// A stroke between two neighbouring points; the same one in either direction.
struct ConnectedLine {
    Cell startCoord, endCoord;

    bool operator==(const ConnectedLine& other) const {
        return std::minmax(startCoord, endCoord) == std::minmax(other.startCoord, other.endCoord);
    }
};

struct DLPLevelData {
    int width = 0, height = 0;  // in points
    Vec2 brushStartCoords{0};
    float timeLimit = 0;
    std::string way;  // the figure, drawn from the brush's start: a digit a step, as on a keypad; 8 is up

    Cell start() const { return {int(brushStartCoords.x), int(brushStartCoords.y)}; }
    std::vector<ConnectedLine> completePattern() const;
    RECORD(width, height, brushStartCoords, timeLimit, way)
};

constexpr Cell keypadStep(char digit) { return {(digit - '1') % 3 - 1, (digit - '1') / 3 - 1}; }

class Paper {
public:
    enum class Move { none, drawn, erased };

    Paper() = default;
    explicit Paper(const DLPLevelData& level);

    const CellBounds& grid() const { return points; }
    Cell brush() const { return currentCoords; }
    const std::vector<ConnectedLine>& target() const { return completePattern; }
    const std::vector<ConnectedLine>& drawn() const { return inProgressPattern; }

    Move move(Cell step);  // along a stroke that is there, the brush erases it
    bool ConnectionAlreadyDone(ConnectedLine stroke) const;
    bool IsLevelComplete() const;

private:
    CellBounds points;
    Cell currentCoords;
    std::vector<ConnectedLine> completePattern, inProgressPattern;
};

}  // namespace puzzle::grid_paper
