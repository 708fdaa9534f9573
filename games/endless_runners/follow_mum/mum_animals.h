#pragma once
// The mother, who shows a way over the field, and her young, who are led along it.
#include <set>

#include "engine/draw/line.h"
#include "games/endless_runners/follow_mum/mum_board.h"
#include "games/kit/figure.h"

namespace endless_runners::follow_mum {

// A line along the mother's way, which fades.
class FM_JumpLineController : public Component {
public:
    Ref<Line> lineRenderer;
    float fadeOutDuration = 1;

    void AddPosition(Vec3 place);
    void FadeOut(float seconds);
    FIELDS(lineRenderer, fadeOutDuration)

private:
    std::vector<Vec2> stops;  // as x and z
};

// What mother and young have in common: they stand on a cell and jump to the next one.
class Jumper : public Component {
public:
    Ref<Figure> animator;
    float jumpStepTime = 1 / 6.0f;
    float jumpHeight = 0.5f;

    Ref<FM_EnvironmentManager> envManager;

    FIELDS(animator, jumpStepTime, jumpHeight)

protected:
    void put(Cell cell) { object().setLocalPosition(ConvertBoardToRealWorldPos(cell)); }
    Tween leap(Cell cell);
};

class FM_LeaderController : public Jumper {
public:
    Ref<Object> stepEffectTemplate, coinTemplate;
    Ref<FM_JumpLineController> jumpLineController;
    float delayBetweenJump = 0.05f;
    float coinFrequency = 0.1f;  // chance for each cell of the way

    // For the next way; each game session raises them.
    float directionChangeRate = 0.4f;
    int minStepCount = 3, maxStepCount = 3;
    std::vector<Cell> taken;  // where the young stand: her way must not lead them through each other

    std::vector<Cell> RecentJumpHistory;  // the cell before the way, and the way
    Cell CurrentIndexPosition() const { return currentCeil; }
    bool IsMoving() const { return isMoving; }

    void SetPosition(Cell cell, Cell lastJumpCeil);
    void StartJumpToNextStop();
    std::vector<Cell> GetJumpRoute(Cell lastCeil, Cell crrCeil, int jumpStepCount);

    bool IsPositionOnRecentPath(Cell cell) const;
    void ActivatePosition(Cell cell) { activated.insert(cell); }
    Cell GetNextPosition() const;

    FIELDS_OF(Jumper, stepEffectTemplate, coinTemplate, jumpLineController, delayBetweenJump, coinFrequency)

private:
    Routine JumpToNextStopCR();
    Routine JumpToPositionCR(Cell cell);
    std::vector<Cell> nextRoute();
    std::vector<Cell> straightOn(int steps) const;
    bool isFree(Cell cell) const;

    Ref<FM_JumpLineController> line;
    Cell lastJumpCeil, currentCeil{3, 0};
    bool isMoving = false;
    std::set<Cell> activated;                        // of the way, where the young have been
    std::set<std::tuple<Cell, Cell, int>> deadEnds;  // of this search
};

class FM_FollowerController : public Jumper {
public:
    Cell crrPosition;
    bool isMoving = false;

    void SetPosition(Cell cell);
    Routine JumpToPosition(Cell cell);
    void ActiveOutOfPathAnimation();
    FIELDS_OF(Jumper)
};

// The young, one behind the other like a snake.
class FM_FlockController : public Component {
public:
    Ref<FM_EnvironmentManager> environmentManager;
    bool allowToMove = false;

    const std::vector<Ref<FM_FollowerController>>& Followers() const { return followers; }
    Cell Position() const { return flockPosition; }  // of the first one, already while it jumps there
    Cell LastMovingDirection() const { return lastMovingDir; }
    bool IsMoving() const;

    void CreateFollowers(int count, Cell cell);
    void MoveInDirection(Cell direction);
    void JumpToPosition(Cell cell);
    void RemoveFirstFollower();
    void DestroyAllFollowers();
    FIELDS(environmentManager)

private:
    std::vector<Ref<FM_FollowerController>> followers;
    Cell flockPosition, lastMovingDir = upward;
    Timer delayedMove;
};

}  // namespace endless_runners::follow_mum
