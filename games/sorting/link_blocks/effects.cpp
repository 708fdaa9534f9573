/*
 * Plays the shared effects of a pop: the camera's shake, and sounds whose pitch climbs with quick
 * successive pops. Blocks call both managers directly, often many times in one frame, so each
 * limits itself: a running shake turns further ones away, and pop sounds are counted by frame.
 */
#include "games/sorting/link_blocks/effects.h"

#include "engine/draw/camera.h"
#include "engine/world/tween.h"
#include "games/sorting/sorting_kit/managers.h"

namespace sorting::link_blocks {
namespace {
constexpr float cameraReturnTime = 0.2f;
constexpr float pitchStep = 0.02f, highestPitch = 2, pitchResetAfter = 0.5f;
constexpr int popsHeardAtOnce = 3;  // a whole board's would add up to a bang

void play(const Sound& clip, float volume = 1, float pitch = 1) {
    AudioManager::Instance()->PlaySound(clip, volume, pitch);
}
}  // namespace

void FruitTowerVisualManager::started() {
    camOriginalPos = mainCamera()->object().position();
    GameManager::Instance()->OnGameWin.add(*this, [this] { confetti->setOn(true); });
}

void FruitTowerVisualManager::ShakeCamera(float duration, float strength, int vibrato) {
    // A second shake would start from a camera that is already displaced. With a duration of 0.3
    // the flag clears after 0.5 seconds, when the camera is back.
    if (std::exchange(cameraShaking, true)) return;
    Object& camera = mainCamera()->object();
    sequence(*this)
        .add(shake(camera, duration, {strength, 0, strength}, vibrato))
        .add(moveTo(camera, camOriginalPos, cameraReturnTime))
        .call([this] { cameraShaking = false; });
}

void FruitTowerAudioManager::PlayBlockPopSound() {
    // Climbs for silent pops too: from 1, fifty pops reach the highest pitch of 2.
    popPitch = std::clamp(popPitch + pitchStep, 1.0f, highestPitch);
    if (std::exchange(popFrame, frameNumber()) != frameNumber()) popsInFrame = 0;
    if (++popsInFrame > popsHeardAtOnce) return;
    play(blockPopSound, 1, popPitch);
    play(blockPopSound2, 0.4f, popPitch);
    // Each pop that is heard puts the reset off again, so the pitch drops after half a second
    // without one.
    cancelTimers("ResetPopPitch");
    after(pitchResetAfter, "ResetPopPitch");
}

// Starts over after the last note: with 8 notes, index 9 plays the second. The list must not be
// empty.
void FruitTowerAudioManager::PlayPopMallet(int index) { play(popMallet[index % popMallet.size()]); }
void FruitTowerAudioManager::PlaySplashSound() { play(splashSound, 0.3f); }
void FruitTowerAudioManager::PlaySuperComboSound() { play(superComboSound); }

}  // namespace sorting::link_blocks
