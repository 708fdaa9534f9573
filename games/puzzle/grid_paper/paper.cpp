/*
 * Turns a way of digits into strokes and follows the brush over the grid. A step along a new
 * stroke adds it, and a step along one already drawn removes it, whichever way it runs.
 */
#include "games/puzzle/grid_paper/paper.h"

#include "games/kit/holds.h"

namespace puzzle::grid_paper {

std::vector<ConnectedLine> DLPLevelData::completePattern() const {
    std::vector<ConnectedLine> strokes;
    Cell at = start();
    for (char digit : way) {
        // From (0, 0) the way 86 gives (0, 0) to (0, 1), then (0, 1) to (1, 1).
        strokes.push_back({at, at + keypadStep(digit)});
        at = strokes.back().endCoord;
    }
    return strokes;
}

Paper::Paper(const DLPLevelData& level)
    : points{level.width, level.height},
      currentCoords(level.start()),
      completePattern(level.completePattern()) {}

Paper::Move Paper::move(Cell step) {
    const ConnectedLine stroke{currentCoords, currentCoords + step};
    if (!points.contains(stroke.endCoord)) return Move::none;
    currentCoords = stroke.endCoord;
    if (std::erase(inProgressPattern, stroke) > 0) return Move::erased;
    inProgressPattern.push_back(stroke);
    return Move::drawn;
}

bool Paper::ConnectionAlreadyDone(ConnectedLine stroke) const { return holds(inProgressPattern, stroke); }

bool Paper::IsLevelComplete() const {
    // move() never keeps a stroke twice, so with equal sizes and each target stroke found, no
    // stray one is left over.
    return inProgressPattern.size() == completePattern.size() &&
           std::all_of(completePattern.begin(), completePattern.end(),
                       [this](ConnectedLine stroke) { return ConnectionAlreadyDone(stroke); });
}

}  // namespace puzzle::grid_paper
