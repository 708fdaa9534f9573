#pragma once
// The rules of the falling blocks, without a screen. Row 0 is the lowest one.
#include "engine/base/json.h"
#include "games/kit/cell_board.h"

namespace puzzle::falling_blocks {

// A piece as a data file draws it.
struct PieceDrawing {
    std::vector<std::string> rows;  // from the top; "#" is a cell
    Vec2 Pivot{0};                  // from the lower left cell: the middle of a cell, or a corner
    RECORD(rows, Pivot)
};

struct Piece {
    std::vector<Cell> cells;
    Vec2 mPivot{0};

    static Piece from(const PieceDrawing& drawing);
    Piece moved(Cell by) const;
    Piece turnedClockwise() const;
};

struct ScoreInfo {
    int HighScore = 0, Score = 0, Row = 0, Level = 0;
};

class BrickrainModel {
public:
    static constexpr int kMaxColumns = 10, kMaxRows = 22, kNormalRows = 20;

    CellBoard<bool> mMap{kMaxColumns, kMaxRows};
    int scoreStep = 5000;  // points for a level

    struct Landing {
        std::vector<int> fullRows;  // from the lowest; they stay until clearRows()
        bool levelRose = false;
    };

    void RefreshGame();
    bool IsShapePositionValid(const Piece& piece) const;
    // The longest drop of at most `rows` that ends on free cells, also past taken ones; 0: it has landed.
    int longestDrop(const Piece& piece, int rows) const;
    Landing PlaceShape(const Piece& piece);
    void clearRows(const std::vector<int>& rows);
    bool IsGameOver() const;
    const ScoreInfo& GetScoreInfo() const { return info; }

    // The best score of all sets.
    void LoadData();
    void SaveData() const;
    void ClearData();

private:
    bool CheckIsRowFull(int row) const;
    void UpdateScore(int count);
    bool UpdateLevel();

    ScoreInfo info;
};

}  // namespace puzzle::falling_blocks
