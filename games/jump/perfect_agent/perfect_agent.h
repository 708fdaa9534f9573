#pragma once
// Perfect agent: a small animal runs through the gaps of a maze, or catches every ball that rolls by.
#include "games/jump/perfect_agent/player.h"
#include "games/jump/rolling_world/rolling_world.h"
#include "games/kit/hint_hand.h"

namespace jump::perfect_agent {

// A wall with gaps, in columns from the left; the rows follow each other.
class MazePiece : public WorldMover {
public:
    std::vector<std::string> rows;  // "##..####": # is a block
    std::vector<Ref<Object>> blocks;

    void created() override;
    float end() const;                // the far one, in the world
    float nearestGap(float x) const;  // through all rows
    FIELDS_OF(WorldMover, rows, blocks)
};

class PerfectAgentGameController : public RollingGame {
public:
    enum Mode { escape, survival };

    std::vector<Ref<Object>> maze, EnemyBall;
    Ref<PerfectAgentPlayerController> player;
    Ref<HintHand> hand;    // until the child has led the animal through a few gaps, or to balls
    Ref<Object> padPlace;  // where a gamepad is shown in its place
    std::string lastKey;
    Sound gameoverSfx;

    PerfectAgentGameController()
        : RollingGame({.levelJump = 25, .speedStep = 0.6f, .cloneInterval = 2, .intervalStep = 0.18f}) {}
    float worldSpeed() const override { return levels().moveSpeed; }  // also after the end
    Mode mode() const { return gameMode; }
    void caughtOne();
    bool forgives() const;  // a wrong first touch
    void lose();

    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    void leaving(bool) override { setSilent(false); }
    FIELDS_OF(RollingGame, maze, EnemyBall, player, hand, padPlace, lastKey, gameoverSfx)

private:
    Routine sendMaze();
    Routine sendBalls();
    void setSilent(bool now);
    void showWay();
    void succeeded();
    void showBall();
    Vec2 fingerFor(float x) const;

    Mode gameMode = escape;
    bool byPad = false, showsWay = true, silent = false;
    Ref<MazePiece> lesson;  // that the hand leads through
    int mastered = 0;       // gaps or balls, by a child who leads it
    float playedFor = 0;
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
