#include "games/puzzle/falling_blocks/brickrain_model.h"

#include <climits>
#include <tuple>

#include "core/state/local_prefs.h"

namespace puzzle::falling_blocks {
namespace {
constexpr int rowPoints = 1000, landingPoints = 20;
constexpr int holeCost = 12;  // as much as so many rows higher
constexpr char bestKey[] = "HighestScore";
}  // namespace

Piece Piece::from(const PieceDrawing& drawing) {
    Piece piece{.mPivot = drawing.Pivot};
    const int height = int(drawing.rows.size());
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
        piece.cells.push_back({rounded(mPivot.x + off.y), rounded(mPivot.y - off.x)});
    }
    return piece;
}

void BrickrainModel::RefreshGame() {
    mMap = {kMaxColumns, kMaxRows};
    info = {.HighScore = info.HighScore};
}

bool BrickrainModel::IsShapePositionValid(const Piece& piece) const {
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
    landing.levelRose = count > 0 && UpdateLevel();
    return landing;
}

// From the top down, so that the rows still to go keep their numbers. What sticks out of the well stays.
void BrickrainModel::clearRows(const std::vector<int>& rows) {
    for (auto full = rows.rbegin(); full != rows.rend(); ++full)
        for (int x = 0; x < kMaxColumns; x++) {
            mMap[{x, *full}] = false;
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

int BrickrainModel::costAfter(Piece piece) const {
    while (longestDrop(piece, 1)) piece = piece.moved({0, -1});
    BrickrainModel after = *this;
    after.clearRows(after.PlaceShape(piece).fullRows);
    int cost = 0;
    for (Cell cell : after.mMap.findAll(std::identity()))
        cost += cell.y + (cell.y > 0 && !after.mMap[cell - Cell{0, 1}] ? holeCost : 0);
    return cost;
}

// Of equal places the nearest one, so that the answer stays the same on the way there.
BrickrainModel::Steering BrickrainModel::goodSteering(const Piece& piece) const {
    std::tuple best{INT_MAX, 0, Steering{}};
    Piece turned = piece;
    for (int turns = 0; turns < 4 && IsShapePositionValid(turned); turns++) {
        for (int way : {-1, 1})
            for (int x = 0; IsShapePositionValid(turned.moved({x, 0})); x += way)
                best = std::min(best, {costAfter(turned.moved({x, 0})), turns + std::abs(x), {turns, x}});
        turned = turned.turnedClockwise();
    }
    return std::get<Steering>(best);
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
