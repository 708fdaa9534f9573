/*
 * Plays the game on plain data. During a press, reach is called cell by cell: the first call picks
 * a line, later ones move its tip and mark the cells of other lines that it cuts off. Only release
 * removes those cells, stores the board in `saved` and counts the move, so until then `saved`
 * holds the state that putBack returns to. In each PlacedLine the two dots stay at the ends of the
 * list with the path between them, so it has at least two entries.
 */
#include "games/block_templates/dot_connect/line_board.h"

#include "engine/base/log.h"
#include "engine/base/random.h"

namespace block_templates::dot_connect {
namespace {
void print(std::string text, const std::vector<Way>& ways) {
    for (int index = 0; const Way& way : ways) {
        std::string cells;
        for (Cell cell : way) cells += formatText(cells.empty() ? "{0}_{1}" : ", {0}_{1}", cell.y, cell.x);
        text += formatText("\n{0} : {1}", index++, cells);
    }
    logInfo("{0}", text);
}
}  // namespace

// ---- One line

bool PlacedLine::isJoined(int index) const {
    if (pathLength() == 0 || index < 0 || index + 1 >= count()) return false;
    const LineCell &cell = lineSegments[index], &next = lineSegments[index + 1];
    // The step onto the second dot shows only once that dot is connected; a path may stop far from
    // it.
    return !cell.isCut && !next.isCut && (index + 2 < count() || next.isEndConnected);
}

std::optional<int> PlacedLine::indexOf(Cell cell) const {
    const auto found = std::ranges::find(lineSegments, cell, &LineCell::cellPos);
    return found == lineSegments.end() ? std::nullopt : std::optional(int(found - lineSegments.begin()));
}

Way PlacedLine::positions() const {
    Way way;
    for (const LineCell& cell : lineSegments) way.push_back(cell.cellPos);
    return way;
}

void PlacedLine::InsertLineSegment(Cell cell) {
    // The second dot stays last, so the new cell goes in just before it and becomes the tip.
    lineSegments.insert(lineSegments.end() - 1, {cell});
    EndCell2().isEndConnected = false;  // or a line that no longer reaches it could be turned round
    hasChanged = true;
}

void PlacedLine::RemoveLineSegmentRange(int startIndex, int length) {
    if (length <= 0) return;
    lineSegments.erase(lineSegments.begin() + startIndex, lineSegments.begin() + startIndex + length);
    hasChanged = true;
}

void PlacedLine::Clear() {
    RemoveLineSegmentRange(1, pathLength());
    EndCell1().isEndConnected = EndCell2().isEndConnected = false;
}

void PlacedLine::startFrom(Cell dot) {
    Clear();
    // `dot` must be one of the two ends. Clear has already reset both flags, so the swap carries
    // no old state along.
    if (EndCell1().cellPos != dot) std::swap(EndCell1(), EndCell2());
    EndCell1().isEndConnected = true;
}

void PlacedLine::ClearUnconnectedOrShortestPath(int index, bool clearLineCellAlso) {
    // In a complete line of 7 cells, index 2 lies in the first half: the list is turned round, the
    // index becomes 4, and only the one path cell after it goes. The flag has to be read here,
    // before it is cleared below. An incomplete line is never turned, so it keeps the part at its
    // starting dot.
    if (EndCell2().isEndConnected && index < count() / 2) {
        std::ranges::reverse(lineSegments);
        index = count() - 1 - index;
    }
    EndCell2().isEndConnected = false;
    const int first = clearLineCellAlso ? index : index + 1;
    RemoveLineSegmentRange(first, count() - 1 - first);
}

// ---- The board

LineBoard::LineBoard(LinePuzzleGame_LevelData& level, LevelSaveData& saved) : level(level), saved(saved) {
    for (const Way& way : level.LinePositions()) {
        placedLines.push_back({{{way.front()}, {way.back()}}});
        totalBlankCells += int(way.size()) - 2;
    }
    // An empty list marks a new game; a filled one must have one way for each line of the level.
    if (!saved.placedLineSegments.empty()) {
        restore(saved.placedLineSegments);
    } else {
        saved.placedLineSegments = positions();
        level.undo.reset();  // it would bring back a game that is over
    }
}

std::vector<Way> LineBoard::positions() const {
    std::vector<Way> ways;
    for (const PlacedLine& line : placedLines) ways.push_back(line.positions());
    return ways;
}

void LineBoard::restore(const std::vector<Way>& ways) {
    for (int index = 0; const Way& way : ways) {
        PlacedLine& line = placedLines[index++];
        line.startFrom(way.front());
        for (size_t at = 1; at + 1 < way.size(); at++) line.InsertLineSegment(way[at]);
        // startFrom marks the first dot as connected, which is taken back for a line without a
        // path.
        line.EndCell1().isEndConnected = line.pathLength() > 0;
    }
    // Ways hold only cells, so whether the second dot is reached has to be worked out from the
    // position of the tip.
    connectTouchingLines();
}

void LineBoard::connectTouchingLines() {
    // A tip beside its dot counts as joined even if the finger stopped short of it. Without a path
    // nothing is joined, even when the two dots are neighbours.
    for (PlacedLine& line : placedLines)
        if (line.pathLength() > 0 && areNeighbours(line.tip(), line.EndCell2().cellPos))
            line.EndCell2().isEndConnected = true;
}

// ---- Drawing

bool LineBoard::activeLineChanged() { return activeLineIndex && placedLines[*activeLineIndex].HasChanged(); }

void LineBoard::reach(Cell cell) {
    if (drawState == DrawState::None) return start(cell);
    if (drawState == DrawState::Disabled) return;
    extend(placedLines[*activeLineIndex], cell);
    UpdateActiveLineCuts();
}

void LineBoard::start(Cell cell) {
    const auto line = std::ranges::find_if(
        placedLines, [&](const PlacedLine& one) { return one.indexOf(cell).has_value(); });
    // A press that begins on no line stays disabled until release or putBack, even if it moves
    // over one later.
    drawState = line == placedLines.end() ? DrawState::Disabled : DrawState::Active;
    if (drawState == DrawState::Disabled) return;
    activeLineIndex = int(line - placedLines.begin());
    // On a path cell the line goes on from there; on a dot it loses its path and starts anew from
    // that dot.
    if (level.takesLine(cell)) line->ClearUnconnectedOrShortestPath(*line->indexOf(cell), false);
    else line->startFrom(cell);
}

void LineBoard::extend(PlacedLine& line, Cell goal) {
    if (const std::optional<int> own = line.indexOf(goal); own && goal != line.EndCell2().cellPos) {
        // Without the flag the line counts as incomplete, so going back over it drops what was
        // drawn after this cell, even if that is the longer part.
        line.EndCell2().isEndConnected = false;
        return line.ClearUnconnectedOrShortestPath(*own, false);
    }
    // A quick finger skips cells; the line follows it as far as it gets.
    while (const std::optional<Cell> next = stepTowards(line.tip(), goal)) {
        if (const std::optional<int> own = line.indexOf(*next))
            line.ClearUnconnectedOrShortestPath(*own, false);
        else line.InsertLineSegment(*next);
    }
    line.EndCell2().isEndConnected = goal == line.EndCell2().cellPos && areNeighbours(line.tip(), goal);
}

std::optional<Cell> LineBoard::stepTowards(Cell from, Cell goal) const {
    const Cell way = goal - from;
    const Cell upright = from + Cell{0, std::clamp(way.y, -1, 1)},
               across = from + Cell{std::clamp(way.x, -1, 1), 0};
    auto CanMove = [&](Cell to) { return to != from && level.takesLine(to); };
    // The longer distance goes first, and a tie goes across. From 2,2 to 4,5 the first step is
    // down to 2,3; then both distances are 2 and the next is to 3,3. If one direction is blocked
    // the other is taken.
    if (CanMove(upright) && (std::abs(way.y) > std::abs(way.x) || !CanMove(across))) return upright;
    return CanMove(across) ? std::optional(across) : std::nullopt;
}

// A complete line keeps its longer side, any other the part before the first crossing.
void LineBoard::UpdateActiveLineCuts() {
    const PlacedLine& active = placedLines[*activeLineIndex];
    for (PlacedLine& line : placedLines) {
        if (&line == &active) continue;
        const int end = line.count() - 1;
        // These values mean no crossing, and then the loop below marks nothing. All marks are set
        // anew at every call, so they vanish when the active line draws back.
        int first = end, last = 0;
        for (int index = 1; index < end; index++) {
            if (!active.indexOf(line.lineSegments[index].cellPos)) continue;
            first = std::min(first, index);
            last = index;
        }
        // A complete line of 9 cells crossed at 2 and 4 has 2 cells before the crossings and 4
        // after them, so indexes 1 to 4 are cut and the rest stays.
        const bool cutsHead =
            line.isComplete() && (first == last ? first < line.count() / 2 : first < end - last);
        for (int index = 1; index < end; index++)
            line.lineSegments[index].isCut = cutsHead ? index <= last : index >= first;
    }
}

void LineBoard::ClearLineCuts() {
    for (PlacedLine& line : placedLines) {
        // Has to be read before the erasing. In a line without a path, index 1 is the second dot,
        // which is never cut.
        const bool cutsHead = line.lineSegments[1].isCut;
        if (!std::erase_if(line.lineSegments, [](const LineCell& cell) { return cell.isCut; })) continue;
        line.hasChanged = true;
        // A line that lost its head is turned round so that it starts at the dot it still hangs
        // on.
        if (line.pathLength() == 0) line.Clear();
        else if (cutsHead) std::ranges::reverse(line.lineSegments);
        line.EndCell2().isEndConnected = false;
    }
}

void LineBoard::release() {
    drawState = DrawState::None;
    const std::optional<int> drawn = std::exchange(activeLineIndex, std::nullopt);
    if (!drawn) return;
    // The cut cells must be gone before keepStep stores the positions of all lines.
    ClearLineCuts();
    const Way now = placedLines[*drawn].positions(), &before = saved.placedLineSegments[*drawn];
    // The same cells in reverse order are no change, so redrawing a line from its other dot costs
    // nothing.
    if (now != before && now != Way(before.rbegin(), before.rend())) {
        // Has to be asked before keepStep overwrites the index. Redrawing the same line several
        // times in a row counts as one move.
        const bool sameLineAgain = *drawn == lastChangedLineIndex;
        keepStep(*drawn);
        if (!sameLineAgain) saved.numMoves++;
    }
    connectTouchingLines();
}

void LineBoard::putBack() {
    drawState = DrawState::None;
    activeLineIndex.reset();
    restore(saved.placedLineSegments);
}

void LineBoard::keepStep(int lineIndex) {
    // Keeps the count as it was, so callers raise numMoves only afterwards.
    level.undo = {std::exchange(saved.placedLineSegments, positions()), saved.numMoves,
                  std::exchange(lastChangedLineIndex, lineIndex)};
}

// ---- The three buttons

void LineBoard::reveal(int lineIndex) {
    const Way& way = level.LinePositions()[lineIndex];
    PlacedLine& line = placedLines[lineIndex];
    line.startFrom(way.front());
    for (size_t at = 1; at + 1 < way.size(); at++) {
        // Other lines give up this cell too, not just what lies behind it, as it now belongs to
        // the revealed line.
        for (PlacedLine& other : placedLines)
            if (const std::optional<int> index = other.indexOf(way[at]))
                other.ClearUnconnectedOrShortestPath(*index, true);
        line.InsertLineSegment(way[at]);
    }
    line.EndCell2().isEndConnected = true;
}

// Picks among the incomplete lines, or among all of them if every line is complete.
void LineBoard::ShowHint() {
    std::vector<int> candidates;
    for (int index = 0; index < level.lineCount(); index++)
        if (!placedLines[index].isComplete() || completeLines() == level.lineCount())
            candidates.push_back(index);
    const int chosen = pick(candidates);
    reveal(chosen);
    connectTouchingLines();
    keepStep(chosen);
    saved.hintLineIndices.push_back(chosen);
    saved.numMoves++;
}

void LineBoard::UndoLastMove() {
    // Taking the step out leaves nothing for a second undo. The list of hints is not touched, so
    // ResetBoard still draws a hint that was undone.
    const auto step = std::exchange(level.undo, std::nullopt);
    if (!step) return;
    restore(step->undoPlacedLineSegments);
    saved.placedLineSegments = step->undoPlacedLineSegments;
    saved.numMoves = step->undoNumMoves;
    lastChangedLineIndex = step->undoLastChangedLineIndex;
}

void LineBoard::ResetBoard() {
    for (PlacedLine& line : placedLines) line.Clear();
    for (int hinted : saved.hintLineIndices) reveal(hinted);
    saved.placedLineSegments = positions();
    // Each hint stays on the board and counts as a move, so after two hints the game starts again
    // at 2.
    saved.numMoves = int(saved.hintLineIndices.size());
    level.undo.reset();
    lastChangedLineIndex = -1;
}

// ---- How far it has come

int LineBoard::completeLines() const {
    return int(std::ranges::count_if(placedLines, &PlacedLine::isComplete));
}

bool LineBoard::CheckLevelComplete() const {
    size_t covered = 0;
    for (const PlacedLine& line : placedLines) covered += line.lineSegments.size();
    // Complete lines alone are not enough, as they may leave cells empty. Dots are open cells too,
    // so they count on both sides.
    return completeLines() == level.lineCount() &&
           covered == level.GridCells().findAll([](int value) { return value == openCell; }).size();
}

// Never 0 once a cell is filled, nor 100 while one is empty. A cell that is being crossed counts once.
int LineBoard::fillPercent() const {
    if (totalBlankCells == 0) return 100;
    int filled = 0;
    for (const PlacedLine& line : placedLines)
        filled += line.pathLength() - int(std::ranges::count_if(line.lineSegments, &LineCell::isCut));
    // With 200 cells, 1 filled gives 299 / 200 = 1 rather than 0. For 199 the rounding up gives
    // 100, so the plain division is used and gives 99.
    const int roundedUp = (100 * filled + totalBlankCells - 1) / totalBlankCells;
    return roundedUp <= 99 ? roundedUp : 100 * filled / totalBlankCells;
}

void LineBoard::PrintLines() const { print("Cell positions", level.LinePositions()); }
void LineBoard::PrintPlacedLines() const { print("placed Lines", positions()); }

}  // namespace block_templates::dot_connect
