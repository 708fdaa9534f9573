#include "games/theme/jigsaw/base/piece_table.h"

#include <algorithm>

namespace theme::jigsaw {

namespace {
constexpr int sides = 4;
constexpr float rimPart = 0.25f;  // of the board's shorter side: the strip on which pieces are scattered
constexpr float sidePart = 0.8f;  // of each side, which leaves the screen's corners free
}  // namespace

void PieceTable::lay(Grid wanted) {
    grid = wanted;
    pieces.clear();
    for (int piece = 0; piece < grid.count(); piece++) pieces.push_back({PiecePosition(piece), piece});
}

Vec2 PieceTable::PiecePosition(int piece) const {
    const Vec2 fromCorner = (Vec2(piece % grid.columns, piece / grid.columns) + spacing / 2) * cell();
    return {fromCorner.x - board.x / 2, board.y / 2 - fromCorner.y};
}

Vec2 PieceTable::placeBeside(int side, Vec2 part) const {
    const float rim = std::min(board.x, board.y) * rimPart;
    const Vec2 edge = (board + cell()) / 2.0f, span = board * sidePart;
    if (side % 2 == 0)
        return {-edge.x + (board.x - span.x) / 2 + span.x * part.x,
                (side == 0 ? edge.y + rim : -edge.y) + (cell().y - rim) * part.y};
    return {(side == 1 ? edge.x : -edge.x - rim) + (rim - cell().x) * part.x, span.y / 2 - span.y * part.y};
}

Vec2 PieceTable::reach() const {
    Vec2 most{0};
    for (int side = 0; side < sides; side++)
        for (float part : {0.0f, 1.0f}) {
            const Vec2 corner = placeBeside(side, Vec2(part));
            most = glm::max(most, glm::max(glm::abs(corner), glm::abs(corner + cell() * Vec2(1, -1))));
        }
    return most;
}

std::vector<int> PieceTable::groupOf(int piece) const {
    std::vector<int> members;
    for (int other = 0; other < grid.count(); other++)
        if (pieces[other].group == pieces[piece].group) members.push_back(other);
    return members;
}

void PieceTable::move(int piece, Vec2 by) {
    for (int member : groupOf(piece)) pieces[member].place += by;
}

bool PieceTable::isNear(Vec2 error) const {
    return glm::length(error) / glm::length(cell()) * 100 < float(placePrecision);
}

bool PieceTable::PieceInPlace(int piece) const { return isNear(PiecePosition(piece) - pieces[piece].place); }

int PieceTable::CheckNeighbors(int piece) const {
    const int x = piece % grid.columns, y = piece / grid.columns;
    auto wayTo = [&](int other) { return pieces[other].place - pieces[piece].place; };
    int nearest = -1;
    for (auto [column, row] : {std::pair(x - 1, y), {x + 1, y}, {x, y - 1}, {x, y + 1}}) {
        if (column < 0 || column >= grid.columns || row < 0 || row >= grid.rows) continue;
        const int other = row * grid.columns + column;
        if (pieces[other].group == pieces[piece].group) continue;
        if (nearest < 0 || glm::length(wayTo(other)) < glm::length(wayTo(nearest))) nearest = other;
    }
    if (nearest < 0) return -1;
    return isNear(wayTo(nearest) - (PiecePosition(nearest) - PiecePosition(piece))) ? nearest : -1;
}

PieceTable::Landing PieceTable::release(int piece) {
    if (PieceInPlace(piece)) {
        for (int member : groupOf(piece)) pieces[member] = {PiecePosition(member), member, true};
        return Landing::placed;
    }
    const int neighbour = outsideSnapping ? CheckNeighbors(piece) : -1;
    if (neighbour < 0 || pieces[neighbour].placed) return Landing::loose;
    for (int member : groupOf(neighbour)) pieces[member].group = pieces[piece].group;
    const Vec2 shift = pieces[piece].place - PiecePosition(piece);
    for (int member : groupOf(piece)) pieces[member].place = PiecePosition(member) + shift;
    return Landing::linked;
}

bool PieceTable::solved() const {
    return std::all_of(pieces.begin(), pieces.end(), [](const Piece& piece) { return piece.placed; });
}

}  // namespace theme::jigsaw
