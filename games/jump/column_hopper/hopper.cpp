/*
 * Carries the hopper through charging, flight, landing and death. StartJump begins a charge that
 * grows each frame, EndJump turns it into upward speed, and a column's contact ends the flight
 * through standOn and PlayerLanded. The flags decide which calls count: a charge needs a landed,
 * living hopper, and a leap needs a charge. The sounds share the controller's speaker, so its
 * pitch is set again before those that need their own.
 */
#include "games/jump/column_hopper/hopper.h"

#include "games/jump/column_hopper/column_hopper.h"
#include "games/kit/glasses.h"

namespace jump::column_hopper {

namespace {
constexpr float rescaleTime = 1, rescaleSpeed = 5;
constexpr float pitchPerStreak = 0.06f, highestPitch = 1.6f;
constexpr float barAbove = 3.1f;
}  // namespace

void VAPlayer::started() {
    game = findOne<VAGameController>();
    body = object().get<Body>();
    clips = object().get<ClipPlayer>();
    fullWidth = FillAmount->size.x;
}

SoundSource& VAPlayer::speaker() const { return *game->speaker; }

// What flies up there belongs to the column's eye, and so does whoever rises and sinks with it.
void VAPlayer::standOn(VAColumn& column) {
    // As the column's child the hopper rides along with it. leaveColumn has to undo this before a
    // leap, or the column would go on moving it in the air.
    object().setParent(&column.object());
    for (auto& effect : {jumpEffect, landEffect, perfectEffect})
        giveToEye(effect->object(), column.sp->color);
    if (column.movingColumn) giveToEye(object(), column.sp->color);
}

void VAPlayer::leaveColumn() {
    object().setParent({});
    giveToEye(object(), Color::white);
}

void VAPlayer::StartJump(bool fireAlone) {
    if (isDead) return;
    // Kept even when the hopper is still in the air and no charge begins.
    autoJump = fireAlone;
    if (!isLanded) return;
    jumpPower = 0;
    startJump = true;
    clips->play(animationJumpStart);
    showCharge(0);
    speaker().play(soundStartJump);
}

// The bar stays there while the view or a column moves, or it would show both eyes what only one sees.
void VAPlayer::showCharge(float charge) {
    if (!powerBar->on()) powerBar->setLocalPosition({0, object().position().y + barAbove, 0});
    powerBar->setOn(true);
    FillAmount->size.x = fullWidth * std::min(charge / jumpChargeMax, 1.0f);
}

void VAPlayer::frame() {
    if (isDead) return;
    if (startJump) charge();
    if (!isFalling && !isLanded && body->velocity.y < 0) {
        isFalling = true;
        clips->queue(animationFalling);
    }
}

// Whoever jumps right before a higher column goes up along its side, and on as soon as it is high enough.
void VAPlayer::physicsStep() {
    if (isJumping && !isDead) body->velocity.x = moveSpeed;
}

// At 30 a second the charge is full after about 0.67 s. Then it either leaps by itself or keeps
// the full-power clip going until the release. The last frame may carry jumpPower slightly past
// the maximum; only the bar is cut off there.
void VAPlayer::charge() {
    if (jumpPower < jumpChargeMax) {
        jumpPower += frameTime() * jumpChargeSpeed;
        showCharge(jumpPower);
        speaker().pitch = jumpPower * 0.1f + 0.3f;
    } else if (autoJump) {
        EndJump();
    } else if (!clips->isPlaying(animationFullPower)) {
        clips->play(animationFullPower);
    }
}

void VAPlayer::EndJump() {
    // A release that comes after the automatic leap finds startJump cleared and does nothing.
    if (isDead || !isLanded || !startJump) return;
    leaveColumn();
    startJump = isLanded = isFalling = false;
    isJumping = true;
    body->velocity = {moveSpeed, jumpPower};
    clips->play(animationJumpEnd);
    powerBar->setOn(false);
    jumpEffect->play();
    speaker().stop();
    // The charging sound is stopped first, then the pitch follows the launch: 0.6 for a weak one,
    // 1.6 for a full one.
    speaker().pitch = jumpPower * 0.05f + 0.6f;
    speaker().playOnce(soundEndJump);
}

void VAPlayer::stay() {
    // Clears the charge and asks in one step whether there was one, so a call without a charge
    // doesn't restart the landing clip or stop the speaker.
    if (!std::exchange(startJump, false)) return;
    clips->play(animationLanded);
    powerBar->setOn(false);
    speaker().stop();
}

void VAPlayer::PlayerLanded() {
    isLanded = true;
    isJumping = false;
    body->velocity = Vec2(0);
    powerBar->setOn(false);
    clips->play(animationLanded);
    landEffect->play();
    speaker().pitch = 1;
    speaker().playOnce(soundLand);
}

void VAPlayer::ChangeScore(VAColumn& column) { game->ChangeScore(column); }

void VAPlayer::PerfectLanding(int streak) {
    perfectEffect->play();
    // The first of a streak sounds at 1, the third at 1.12, and from the eleventh on it stays at
    // 1.6.
    speaker().playOnce(soundPerfect, 1, std::min(1 + pitchPerStreak * float(streak - 1), highestPitch));
}

void VAPlayer::Die() {
    // Keeps GameOver to one call per death, until NotDead clears the flag.
    if (isDead) return;
    isDead = true;
    startJump = false;
    powerBar->setOn(false);
    speaker().stop();
    speaker().pitch = 1;
    speaker().playOnce(soundCrash);
    game->GameOver();
}

Routine VAPlayer::Rescale(float targetScale) {
    for (float passed = 0; passed < rescaleTime; passed += stepTime()) {
        co_await nextStep();
        const float scale = object().localScale().x;
        // Each step closes a share of the gap that is left, a tenth at steps of 0.02 s, so the
        // change slows towards its end and never quite arrives. The line after the loop sets the
        // exact size.
        object().setLocalScale(scale - stepTime() * (scale - targetScale) * rescaleSpeed);
    }
    object().setLocalScale(targetScale);
}

}  // namespace jump::column_hopper
