/*
 * Runs the turns of the game and keeps the grid of bricks and rings. created() derives the cell
 * size, places the walls and hands the bat its measures; begin() then gives it one ball and starts
 * the first turn. From there a circle runs: NextTurn() counts and starts playTurn(), which adds a
 * row, sinks the grid and lets the bat shoot, and the bat's TurnEnded calls NextTurn() again. It
 * stops when a brick has come too low.
 */
#include "games/reaction/balls_and_bricks/balls_and_bricks.h"

#include "engine/physics/collider.h"
#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"

namespace reaction::balls_and_bricks {

namespace {
constexpr float tableHeight = 9;  // units
constexpr float besides = 0.6f;   // what the table is wider than its cells
constexpr float wallDepth = 1;    // so that no ball gets past one in a single step
constexpr float wallFace = 0.05f;
constexpr float moveSeconds = 0.5f;
constexpr float lastRows = 2.25f;  // cells above the bottom: a brick that is no higher ends the game

void putWall(Object& wall, Vec2 face, Vec2 outward, float length) {
    wall.setPosition(face + outward * wallDepth / 2.0f);
    wall.get<BoxCollider>()->size = outward.x == 0 ? Vec2(length, wallDepth) : Vec2(wallDepth, length);
}

bool isBrick(const Ref<Object>& cell) { return bool(cell->get<BallsCell>()); }
}  // namespace

// ---- The table

Vec2 BallsGameManager::place(int column, int row) const {
    return {stepX * (float(column) - float(numberOfColumn - 1) / 2),
            stepX * (float(numberOfRow) / 2 - float(row))};
}

void BallsGameManager::created() {
    // With 7 columns a cell is 9 / 9 = 1 unit. The side walls then have their faces at x = -4.25
    // and 4.25, and with 8 rows the bat sits at y = -4.5.
    stepX = tableHeight / float(numberOfColumn + 2);
    const float halfHeight = stepX * float(numberOfRow + 1) / 2;
    const float halfWidth = (tableHeight + besides - stepX) / 2 - wallFace;
    putWall(*topWall, {0, halfHeight - wallFace}, {0, 1}, 2 * tableHeight);
    putWall(*bottomWall, {0, -halfHeight - stepX / 8 + wallFace}, {0, -1}, 2 * tableHeight);
    putWall(*leftWall, {-halfWidth, 0}, {-1, 0}, 2 * tableHeight);
    putWall(*rightWall, {halfWidth, 0}, {1, 0}, 2 * tableHeight);

    player->object().setPosition(Vec2(0, -halfHeight));
    player->Speed = speed;
    player->SpawnFrequency = spawnFrequency;
    // SetUpTrajectoryDots() scales its dots by BallScale, so this has to be set first.
    player->BallScale = stepX;
    player->farthest = halfWidth - stepX / 4;
    player->SetUpTrajectoryDots();
    player->TurnEnded.add(*this, [this] { NextTurn(); });
}

// ---- Turns

void BallsGameManager::begin(int) {
    currentMinCellCount = currentMaxCellCount = startMinCellCount;
    player->SetUpBalls();
    NextTurn();
}

void BallsGameManager::NextTurn() {
    nTurn++;
    showScore(nTurn);
    round.add(playTurn());
}

Routine BallsGameManager::playTurn() {
    // Broken bricks and caught rings leave empty Refs behind. CheckLoose() and MoveGrid()
    // dereference the entries, so these must go first.
    std::erase_if(cells, [](const Ref<Object>& cell) { return !cell; });
    const bool lost = CheckLoose();
    CreateLine();
    MoveGrid();
    UpgradeDifficulty();
    if (lost) {
        playOnce(gameOver);
        end(nTurn);
        co_return;
    }
    co_await seconds(moveSeconds);
    // Balls won in the last volley join only now: the bat ends a turn once as many balls are back
    // as ballCount() says, so that number must not change in flight.
    for (; ballToAddCount > 0; ballToAddCount--) player->AddBall();
    player->StartTurn();
}

void BallsGameManager::UpgradeDifficulty() {
    // Runs after CreateLine(), so a rise counts from the next row on: turn 1 brings bricks of 1,
    // turn 2 draws from 1 to 3, turn 5 from 2 to 9.
    if (nTurn % nTurnToUpgradeMinCellCount == 0) currentMinCellCount += upgradeMinCellCount;
    if (nTurn % nTurnToUpgradeMaxCellCount == 0) currentMaxCellCount += upgradeMaxCellCount;
}

// The oldest brick is also the lowest one.
bool BallsGameManager::CheckLoose() const {
    const auto brick = std::ranges::find_if(cells, isBrick);
    const float bottom = bottomWall->position().y + wallDepth / 2;
    // With the default sizes the limit is -4.575 + 2.25 = -2.325. A brick comes in at 4 and sinks
    // by 1 a turn, so one from turn 1 is at -2 when turn 7 looks and at -3 in turn 8, which ends
    // the game.
    return brick != cells.end() && (*brick)->position().y - bottom <= lastRows * stepX;
}

// ---- Rows

void BallsGameManager::CreateLine() {
    enum { brick, ring };
    for (int column = 0; column < numberOfColumn; column++) {
        const int kind = pickWeighted(std::vector{brickProbability, powerUpProbability, emptyProbabilty});
        if (kind == brick) CreateBrick(column);
        if (kind == ring && randomChance(addBallProbability)) CreatePowerUp(column);
    }
}

void BallsGameManager::CreateBrick(int column) {
    const int kind = pickWeighted(brickProbabilities);
    // A negative draw falls back on the first template.
    Ref<BallsCell> brick = copy(brickTemplates.at(size_t(std::max(kind, 0))), deep(place(column, 0)));
    brick->object().setLocalScale(brick->object().localScale() * stepX);
    brick->SetCount(randomInt(currentMinCellCount, currentMaxCellCount + 1));
    brick->SetColors(cellColors, colorStep);
    cells.push_back(brick->object());
}

void BallsGameManager::CreatePowerUp(int column) {
    Ref<BallsAddBall> ring = copy(addBallTemplate, deep(place(column, 0)));
    ring->object().setLocalScale(ring->object().localScale() * stepX);
    ring->OnCollision.add(*this, [this](BallsAddBall& hit) { AddBall_OnCollision(hit); });
    cells.push_back(ring->object());
}

void BallsGameManager::AddBall_OnCollision(BallsAddBall& ring) {
    ballToAddCount += randomInt(1, 3);
    playOnce(gains);
}

void BallsGameManager::MoveGrid() {
    for (Ref<Object>& cell : cells) {
        const Vec3 goal = cell->position() - Vec3(0, stepX, 0);
        Tween move = moveTo(*cell, goal, moveSeconds);
        if (goal.y < player->object().position().y) move.thenDestroy();  // a ring
    }
}

}  // namespace reaction::balls_and_bricks
