#pragma once
// The rules, without a screen: lines are drawn, cut each other, are revealed and taken back. Whatever is
// settled is written into the level's saved board at once.
#include "games/block_templates/dot_connect/level_data.h"

namespace block_templates::dot_connect {

struct LineCell {
    Cell cellPos;
    bool isEndConnected = false;  // of a dot
    bool isCut = false;           // by the line that is being drawn; it goes when the finger lifts
};

// The dot that it was drawn from, its path, and the other dot, which the path need not reach.
struct PlacedLine {
    std::vector<LineCell> lineSegments;
    bool hasChanged = false;

    LineCell& EndCell1() { return lineSegments.front(); }
    LineCell& EndCell2() { return lineSegments.back(); }
    int count() const { return int(lineSegments.size()); }
    int pathLength() const { return count() - 2; }
    Cell tip() const { return lineSegments[count() - 2].cellPos; }  // where drawing goes on
    bool isComplete() const {
        return lineSegments.front().isEndConnected && lineSegments.back().isEndConnected;
    }
    bool isJoined(int index) const;  // to the cell after it, as the child sees it
    std::optional<int> indexOf(Cell cell) const;
    Way positions() const;

    void InsertLineSegment(Cell cell);  // at its tip
    void RemoveLineSegmentRange(int startIndex, int length);
    void Clear();
    void startFrom(Cell dot);  // without a path
    // Ends it at one of its cells. A complete line keeps its longer side.
    void ClearUnconnectedOrShortestPath(int index, bool clearLineCellAlso);
    bool HasChanged() { return std::exchange(hasChanged, false); }
};

class LineBoard {
public:
    LineBoard(LinePuzzleGame_LevelData& level, LevelSaveData& saved);  // both outlive it

    const std::vector<PlacedLine>& lines() const { return placedLines; }
    std::optional<int> activeLine() const { return activeLineIndex; }
    bool activeLineChanged();  // since the last asking

    void reach(Cell cell);  // the first cell of a press chooses the line, the others draw it
    void release();
    void putBack();  // what is being drawn

    void ShowHint();
    bool canUndo() const { return level.undo.has_value(); }
    void UndoLastMove();
    void ResetBoard();

    bool CheckLevelComplete() const;
    int completeLines() const;
    int fillPercent() const;

    // To the log, when looking for a fault.
    void PrintLines() const;  // of the solution
    void PrintPlacedLines() const;

private:
    enum class DrawState { None, Active, Disabled };

    void start(Cell cell);
    void extend(PlacedLine& line, Cell goal);
    std::optional<Cell> stepTowards(Cell from, Cell goal) const;
    void UpdateActiveLineCuts();
    void ClearLineCuts();
    void connectTouchingLines();
    void reveal(int lineIndex);
    void restore(const std::vector<Way>& ways);
    void keepStep(int lineIndex);
    std::vector<Way> positions() const;

    LinePuzzleGame_LevelData& level;
    LevelSaveData& saved;
    std::vector<PlacedLine> placedLines;
    int totalBlankCells = 0;  // that the solution fills besides the dots
    DrawState drawState = DrawState::None;
    std::optional<int> activeLineIndex;
    int lastChangedLineIndex = -1;
};

}  // namespace block_templates::dot_connect
