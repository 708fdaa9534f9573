#pragma once
// Balls versus bricks: each turn the bricks come one row nearer, and one volley of balls is there to break
// them.
#include "games/kit/kit_game.h"
#include "games/reaction/balls_and_bricks/balls_cell.h"
#include "games/reaction/balls_and_bricks/balls_player.h"

namespace reaction::balls_and_bricks {

class BallsGameManager : public KitGame {
public:
    float speed = 10;              // of the balls, units a second
    float spawnFrequency = 0.25f;  // seconds between two of them
    int numberOfRow = 8, numberOfColumn = 7;

    // What a new brick can take, at first and as turns go by.
    int startMinCellCount = 1;
    int nTurnToUpgradeMaxCellCount = 1, upgradeMaxCellCount = 2;
    int nTurnToUpgradeMinCellCount = 4, upgradeMinCellCount = 1;
    std::vector<Color> cellColors;
    int colorStep = 10;

    // Weights of what comes in a row, and the chance that a ring's place gets one.
    float brickProbability = 0.3f, powerUpProbability = 0.1f, emptyProbabilty = 0.2f;
    float addBallProbability = 0.75f;
    std::vector<Ref<BallsCell>> brickTemplates;
    std::vector<float> brickProbabilities;  // their weights
    Ref<BallsAddBall> addBallTemplate;

    Ref<Object> leftWall, rightWall, bottomWall, topWall;
    Ref<BallsPlayer> player;
    Sound gameOver, gains;

    int turn() const { return nTurn; }
    Vec2 place(int column, int row) const;  // row 0 is where bricks come in

    void created() override;
    void begin(int level) override;
    FIELDS_OF(KitGame, speed, spawnFrequency, numberOfRow, numberOfColumn, startMinCellCount,
              nTurnToUpgradeMaxCellCount, upgradeMaxCellCount, nTurnToUpgradeMinCellCount,
              upgradeMinCellCount, cellColors, colorStep, brickProbability, powerUpProbability,
              emptyProbabilty, addBallProbability, brickTemplates, brickProbabilities, addBallTemplate,
              leftWall, rightWall, bottomWall, topWall, player, gameOver, gains)

private:
    void NextTurn();
    Routine playTurn();
    void CreateLine();
    void CreateBrick(int column);
    void CreatePowerUp(int column);
    void AddBall_OnCollision(BallsAddBall& ring);
    void MoveGrid();
    void UpgradeDifficulty();
    bool CheckLoose() const;

    float stepX = 1;                 // side of a cell
    std::vector<Ref<Object>> cells;  // bricks and rings, the oldest first
    int currentMinCellCount = 1, currentMaxCellCount = 1;
    int nTurn = 0, ballToAddCount = 0;
};

}  // namespace reaction::balls_and_bricks
