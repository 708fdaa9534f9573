#pragma once
// The panda that runs along the lanes.
#include "engine/physics/character_mover.h"
#include "games/kit/figure.h"
#include "games/kit/swipe.h"
#include "games/runners/lane_runner/items.h"

namespace runners::lane_runner {

class ER_GameController;

// How the runner looks at what it does.
class ER_AnimationManager : public Component {
public:
    enum class State { Run, Jump, JumpSecond, JumpLoop, TurnLeft, TurnRight, Roll, Dead };

    State animationState = State::Run;  // to read
    Ref<Figure> figure;
    Ref<Object> pivot;  // holds the figure by its middle
    Ref<ER_Controller> controller;

    void enter(State state);  // anew, also when it is in that state already

    void frame() override;
    FIELDS(figure, pivot, controller)

private:
    float time = 0;  // in this state
};

class ER_Controller : public Component {
public:
    enum class Position { Middle, Left, Right };
    enum class DirectionInput { Null, Left, Right, Up, Down };

    Ref<ER_GameController> game;
    Ref<ER_AnimationManager> Parkour_AnimationManager;
    Ref<Object> magnet;                  // shown while it pulls
    Ref<Object> wind, springs, glitter;  // the looks of the other powers
    float gravity = 17, jumpValue = 7.8f;
    bool keyInput = true, touchInput = true;

    Position positionStand = Position::Middle;  // the lane that it heads for
    bool isDoubleJump = false, jumpSecond = false;
    float timeSprint = 0, timeMagnet = 0, timeJump = 0, timeMultiply = 0;  // seconds left

    bool isRoll() const {
        return Parkour_AnimationManager->animationState == ER_AnimationManager::State::Roll;
    }
    bool isMultiply() const { return timeMultiply > 0; }
    bool onGround() const { return get<CharacterMover>()->onGround(); }
    static float laneOf(Position position);

    void Reset();
    void Sprint(float speed, float time);
    void Magnet(float time);
    void JumpDouble(float time);
    void Multiply(float time);

    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(game, Parkour_AnimationManager, magnet, wind, springs, glitter, gravity, jumpValue, keyInput,
           touchInput)

private:
    DirectionInput readInput();
    void CheckLane(DirectionInput command);
    void MoveForward(DirectionInput command);
    void Jump();
    void CheckSideCollision();
    void turnBack(Position to);
    void passPowers();
    Routine die();

    SwipeReader swipes{.threshold = 20};
    float sideways = 0, upward = 0;  // units a second
    bool checkSideCollision = false;
    float countDeleyInput = 0;
    bool dead = false;
};

}  // namespace runners::lane_runner
