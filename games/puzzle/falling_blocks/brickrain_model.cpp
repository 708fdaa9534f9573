/*
 * Keeps the board of taken cells and the score, and builds pieces as plain lists of cells. Moving
 * or turning a piece gives a new one, which the caller tests against the board before keeping it.
 * A landing writes the piece into the board, counts the full rows and scores them, but leaves them
 * there until clearRows() gets the returned list.
 */
#include "games/puzzle/falling_blocks/brickrain_model.h"

#include "core/state/local_prefs.h"

namespace puzzle::falling_blocks {
namespace {
constexpr int rowPoints = 1000, landingPoints = 20;
constexpr char bestKey[] = "HighestScore";
}  // namespace

Piece Piece::from(const PieceDrawing& drawing) {
    Piece piece{.mPivot = drawing.Pivot};
    const int height = int(drawing.rows.size());
    // Drawings start at the top while board rows count from the bottom: of two drawn rows the
    // first gets y = 1, the second y = 0.
    for (int row = 0; row < height; row++)
        for (int x = 0; x < int(drawing.rows[row].size()); x++)
            if (drawing.rows[row][x] == '#') piece.cells.push_back({x, height - 1 - row});
    return piece;
}

Piece Piece::moved(Cell by) const {
    Piece piece{.mPivot = mPivot + Vec2(by.x, by.y)};
    for (Cell cell : cells) piece.cells.push_back(cell + by);
    return piece;
}

Piece Piece::turnedClockwise() const {
    Piece piece{.mPivot = mPivot};
    for (Cell cell : cells) {
        const Vec2 off = Vec2(cell.x, cell.y) - mPivot;
        // A quarter turn takes the offset (x, y) to (y, -x): about the pivot (1, 0), cell (1, 1)
        // goes to (2, 0).
        piece.cells.push_back({rounded(mPivot.x + off.y), rounded(mPivot.y - off.x)});
    }
    return piece;
}

void BrickrainModel::RefreshGame() {
    mMap = {kMaxColumns, kMaxRows};
    info = {.HighScore = info.HighScore};
}

bool BrickrainModel::IsShapePositionValid(const Piece& piece) const {
    // The bounds test has to come first, since it guards the lookup after it.
    return std::ranges::all_of(piece.cells, [&](Cell cell) { return mMap.contains(cell) && !mMap[cell]; });
}

int BrickrainModel::longestDrop(const Piece& piece, int rows) const {
    while (rows > 0 && !IsShapePositionValid(piece.moved({0, -rows}))) rows--;
    return rows;
}

BrickrainModel::Landing BrickrainModel::PlaceShape(const Piece& piece) {
    for (Cell cell : piece.cells) mMap[cell] = true;
    Landing landing;
    for (int row = 0; row < kMaxRows; row++)
        if (CheckIsRowFull(row)) landing.fullRows.push_back(row);
    const int count = int(landing.fullRows.size());
    info.Row += count;
    UpdateScore(count);
    // Needs the points that UpdateScore() has just added. Landing points alone do not raise the
    // level: going from 4990 to 5010, it waits for the next full row.
    landing.levelRose = count > 0 && UpdateLevel();
    return landing;
}

// From the top down, so that the rows still to go keep their numbers. What sticks out of the well stays.
void BrickrainModel::clearRows(const std::vector<int>& rows) {
    for (auto full = rows.rbegin(); full != rows.rend(); ++full)
        for (int x = 0; x < kMaxColumns; x++) {
            mMap[{x, *full}] = false;
            // Swapping carries the emptied row up to row 19, the highest that moves.
            for (int y = *full + 1; y < kNormalRows; y++) std::swap(mMap[{x, y - 1}], mMap[{x, y}]);
        }
}

bool BrickrainModel::CheckIsRowFull(int row) const {
    for (int x = 0; x < kMaxColumns; x++)
        if (!mMap[{x, row}]) return false;
    return true;
}

bool BrickrainModel::IsGameOver() const {
    for (int x = 0; x < kMaxColumns; x++)
        if (mMap[{x, kNormalRows}]) return true;
    return false;
}

void BrickrainModel::UpdateScore(int count) {
    info.Score += count > 0 ? rowPoints * count : landingPoints;
    info.HighScore = std::max(info.HighScore, info.Score);
}

bool BrickrainModel::UpdateLevel() {
    const int before = std::exchange(info.Level, info.Score / scoreStep);
    return info.Level > before;
}

void BrickrainModel::LoadData() { info.HighScore = LocalPrefs::GetInt(bestKey); }
void BrickrainModel::SaveData() const { LocalPrefs::SetInt(bestKey, info.HighScore); }

void BrickrainModel::ClearData() {
    info = {};
    SaveData();
}

}  // namespace puzzle::falling_blocks
