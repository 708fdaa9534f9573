/*
 * Ties crashy racing to the shared runner kit: its save keys, the car's dress for the selected
 * character, the sounds, and a picture taken when the player dies.
 */
#include "games/runner_templates_b/crashy_racing/racing_parts.h"

#include "engine/device/window.h"
#include "games/runner_templates_b/crashy_racing/racing_player.h"

Runner& crashyRacing() {
    // Made at the first call; later calls share this one.
    static Runner runner({
        .coinsKey = "RAC_PELLMAR_COINS",
        .characterKey = "RAC_PELLMAR_CURRENT_CHARACTER",
        .giftKey = "RAC_PELLMAR_NEXT_DAILY_REWARD_TIME",
        .growBox = 1.5f,
    });
    return runner;
}

void RAC_CharacterScroller::selected(RunnerCharacter& character) { findOne<RAC_PlayerController>()->dress(character); }

namespace Pellmar {

void RAC_SoundManager::created() {
    RunnerSounds::created();
    Instance = *this;
}

void RAC_ScreenshotSharer::created() {
    RAC_PlayerController::PlayerDied.add(*this, [this] { capture(); });
}

Routine RAC_ScreenshotSharer::capture() {
    // A copy takes the picture, so that the player's own camera keeps its picture size. It goes at
    // the end of the frame.
    Ref<Camera> eye = copy(mainCamera());
    eye->pictureSize = screenSize();
    CapturedScreenshot = eye->picture();
    co_await frameEnd();
    destroy(Ref<Object>(eye->object()));
}

}  // namespace Pellmar
