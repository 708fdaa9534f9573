#pragma once
// Who climbs the staircase, and the taps that make it jump.
#include "games/jump/geometry_jump/staircase.h"

namespace jump::geometry_jump {

// A tap on the left half of the screen, or on the right one.
class GJ_InputTouch : public Component {
public:
    static inline Signal<> OnTouchLeft, OnTouchRight, OnTouchScreen;

    bool IsGame = false;  // play has begun

    void frame() override;
    FIELDS()

private:
    void _OnTouchLeft();
    void _OnTouchRight();
};

class GJ_PlayerManager : public GJ_BehaviorHelper {
public:
    static inline Signal<> OnPlayerJumpStarted, OnPlayerJumpEnded;
    static inline Signal<float, float, float, float> OnPlayerJump;  // time, way to the right, way up, height

    Ref<Sprite> mask;         // its picture
    float animTime = 0.12f;   // of a jump
    float jumpHeight = 0.2f;  // above the place where it lands
    bool canJump = false, isGameOver = false;
    bool isDoingMoveX = false, isDoingMoveY = false;

    bool IsMoving() const { return isDoingMoveX || isDoingMoveY; }
    void LaunchGameOver();
    void Continue();  // back on the staircase after a fall

    void enabled() override;
    void started() override;
    FIELDS(mask, jumpHeight, LaunchGameOver, Continue)

private:
    void DoMove(bool isSmall);
    void DoMoveX(bool isSmall, std::function<void()> then);
    void DoMoveY(bool isSmall, std::function<void()> then);
    float GetFinalPosX(bool isSmall);
    float GetFinalPosY(bool isSmall);
    void CheckIfOnPlatform(bool isSmall);
    Routine CoroutLaunchGameOver();
};

}  // namespace jump::geometry_jump
