/*
 * Turns taps and held keys into jumps and judges each landing. GJ_InputTouch sends the signals;
 * the player hears them, lets the step under it fall and moves along x and y in two separate
 * tweens. When both are done a ray downwards decides between points and game over. Continue() puts
 * a fallen player on the next step that is still shown.
 */
#include "games/jump/geometry_jump/player.h"

#include "core/tools/input_tool.h"
#include "engine/device/window.h"
#include "engine/physics/search.h"
#include "games/jump/geometry_jump/chase.h"
#include "games/jump/geometry_jump/geometry_jump.h"
#include "games/kit/played_with.h"

namespace jump::geometry_jump {

namespace {
constexpr float overPageDelay = 0.15f;
constexpr float fallTime = 1;
constexpr float reviveHeight = 0.5f;  // above the step

// What it stands on. Diamonds and the chasing edge are triggers and carry nobody.
std::optional<CastHit> stepBelow(const Object& player) {
    // The ray reaches 1 unit down, so a step further below counts as no ground.
    return castRay(flat(player.position()), {0, -1}, 1, {.triggers = false});
}
}  // namespace

// ---- Taps

void GJ_InputTouch::frame() {
    if (!IsGame) return;
    if (input.pointer.down) {
        if (input.pointer.position.x < screenSize().x / 2) _OnTouchLeft();
        else _OnTouchRight();
    }
    if (!withPad() && !inHeadset()) return;  // held keys jump again and again
    if (InputTool::LeftArrow()) _OnTouchLeft();
    if (InputTool::RightArrow()) _OnTouchRight();
}

void GJ_InputTouch::_OnTouchLeft() {
    // The game manager starts the run on this signal, so it has to come before the side that makes
    // the player jump.
    OnTouchScreen();
    OnTouchLeft();
}
void GJ_InputTouch::_OnTouchRight() {
    OnTouchScreen();
    OnTouchRight();
}

// ---- Jumps

void GJ_PlayerManager::enabled() {
    listen(GJ_InputTouch::OnTouchLeft, [this] { DoMove(true); });
    listen(GJ_InputTouch::OnTouchRight, [this] { DoMove(false); });
}

void GJ_PlayerManager::started() {
    canJump = true;
    isGameOver = false;
    mask->color = randomEyeColor();
}

void GJ_PlayerManager::DoMove(bool isSmall) {
    // Taps during a jump are dropped, not kept for later. Both targets are counted from the
    // present position, so a jump begun in flight would end between the steps.
    if (!canJump || isGameOver || IsMoving()) return;
    SoundManager()->PlayJumpFX();
    if (auto hit = stepBelow(object())) {
        // The step starts to fall as the player leaves it, so there is no way back.
        if (auto step = hit->object().get<GJ_PlatformLogic>()) step->DoMove();
        else logWarning("error!!");
    }
    // From (0, 0) a small jump leads to (3, 2) and a big one to (6, 4).
    Vec3 from = object().position(), to = {GetFinalPosX(isSmall), GetFinalPosY(isSmall), from.z};
    MainCameraManager()->UpdatePos(from, to);
    OnPlayerJumpStarted();
    OnPlayerJump(animTime, to.x - from.x, to.y - from.y, jumpHeight);
    // Both tweens call this at their end. The first finds the other flag still set and does
    // nothing; the last one checks the landing, so a jump is scored once.
    auto land = [this, isSmall] {
        if (!IsMoving()) CheckIfOnPlatform(isSmall);
    };
    DoMoveY(isSmall, land);
    DoMoveX(isSmall, land);
}

float GJ_PlayerManager::GetFinalPosX(bool isSmall) {
    return object().position().x + GameManager()->smallSpace * (isSmall ? 1.0f : 2.0f);
}
float GJ_PlayerManager::GetFinalPosY(bool isSmall) {
    return object().position().y + GJ_GameManager::stepHeight * (isSmall ? 1.0f : 2.0f);
}

void GJ_PlayerManager::DoMoveX(bool isSmall, std::function<void()> then) {
    isDoingMoveX = true;
    moveTo(object(), Axis::x, GetFinalPosX(isSmall), animTime).ease(Ease::OutQuad).then(*this, [this, then] {
        isDoingMoveX = false;
        then();
    });
}

void GJ_PlayerManager::DoMoveY(bool isSmall, std::function<void()> then) {
    float to = GetFinalPosY(isSmall);
    isDoingMoveY = true;
    // From height 0 a small jump rises to 2.2 and then sinks to 2, with half of the time for each
    // part.
    sequence(*this)
        .add(moveTo(object(), Axis::y, to + jumpHeight, animTime / 2).ease(Ease::OutQuad))
        .add(moveTo(object(), Axis::y, to, animTime / 2))
        .call([this, then] {
            isDoingMoveY = false;
            then();
        });
}

void GJ_PlayerManager::CheckIfOnPlatform(bool isSmall) {
    if (isGameOver) return;  // caught in the air
    OnPlayerJumpEnded();
    if (stepBelow(object())) findOne<GJ_CanvasManager>()->SetPointText(isSmall ? 1 : 2);
    else LaunchGameOver();
}

// ---- The end of a run

void GJ_PlayerManager::LaunchGameOver() {
    // The edge and a missed landing can both end the run; the first one counts.
    if (isGameOver) return;
    isGameOver = true;
    CoroutLaunchGameOver();
}

Routine GJ_PlayerManager::CoroutLaunchGameOver() {
    // Stops the edge and lets the camera widen at once. The score is handed over after the delay,
    // by GameOverEnd().
    GameManager()->GameOverStart();
    SoundManager()->PlayMusicGameOver();
    co_await seconds(overPageDelay);
    GameManager()->GameOverEnd();
    moveTo(object(), object().position() - Vec3(0, 2 * Cam()->size, 0), fallTime);
}

void GJ_PlayerManager::Continue() {
    Ref<GJ_PlatformLogic> next;
    auto x = [](auto& thing) { return thing->object().position().x; };
    // Picks the nearest shown step to the right. Hidden ones are free for reuse and may lie
    // anywhere.
    for (auto& step : GameManager()->obstacleRectangleTemplateList)
        if (step->object().on() && x(step) > object().position().x && (!next || x(step) < x(next)))
            next = step;
    if (!next) return;
    // The fall after game over may still be running and would pull the player down from its new
    // place.
    endTweens(object());
    canJump = true;
    isGameOver = false;
    // The edge goes back to the border of the view but stays stopped until the next jump starts
    // it.
    ContinuousMove()->Reposition();
    object().setPosition(next->object().position() + Vec3(0, reviveHeight, 0));
    MainCameraManager()->UpdatePos(object().position(), object().position());
}

}  // namespace jump::geometry_jump
