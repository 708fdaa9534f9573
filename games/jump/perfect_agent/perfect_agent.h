#pragma once
// Perfect agent: a small animal runs through the gaps of a maze, or catches every ball that rolls by.
#include "games/jump/perfect_agent/player.h"
#include "games/jump/rolling_world/rolling_world.h"

namespace jump::perfect_agent {

// A wall with gaps, in columns from the left; the rows follow each other.
class MazePiece : public WorldMover {
public:
    static constexpr Vec2 blockSize{1.5f, 1.1f};
    std::vector<std::string> rows;  // "##..####": # is a block
    std::vector<Ref<Object>> blocks;

    void created() override;
    FIELDS_OF(WorldMover, rows, blocks)
};

class PerfectAgentGameController : public RollingGame {
public:
    enum Mode { escape, survival };

    std::vector<Ref<Object>> maze, EnemyBall;
    Ref<PerfectAgentPlayerController> player;
    std::string lastKey;
    Sound gameoverSfx;

    PerfectAgentGameController()
        : RollingGame({.levelJump = 25, .speedStep = 0.6f, .cloneInterval = 2, .intervalStep = 0.18f}) {}
    float worldSpeed() const override { return levels().moveSpeed; }  // also after the end
    Mode mode() const { return gameMode; }
    void lose();

    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    FIELDS_OF(RollingGame, maze, EnemyBall, player, lastKey, gameoverSfx)

private:
    Routine sendMaze();
    Routine sendBalls();
    void setSilent(bool now);

    Mode gameMode = escape;
    bool silent = false;
    bool PauseOnce = false;  // the next wall is followed later
};

class PerfectAgentEnemyBallController : public WorldMover {
public:
    void started() override;
    void frame() override;
    FIELDS_OF(WorldMover)

protected:
    void passed() override;
};

class PerfectAgentMenuManager : public Component {
public:
    std::string gameScene;
    Sound menuTap;

    void ClickOnEscapeButton() { choose(PerfectAgentGameController::escape); }
    void ClickOnSurvivalButton() { choose(PerfectAgentGameController::survival); }
    FIELDS(gameScene, menuTap, ClickOnEscapeButton, ClickOnSurvivalButton)

private:
    void choose(int mode);
    bool canTap = true;
};

}  // namespace jump::perfect_agent
