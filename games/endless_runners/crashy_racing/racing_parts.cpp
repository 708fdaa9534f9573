/*
 * Sets up the Runner that the crashy racing parts share, and ties the shop, the sounds and the
 * crash picture to the player's car.
 */
#include "games/endless_runners/crashy_racing/racing_parts.h"

#include "engine/device/window.h"
#include "games/endless_runners/crashy_racing/racing_player.h"

namespace endless_runners::crashy_racing {

Runner& crashyRacing() {
    // Built at the first call and kept, so the parts get the same one in whatever order they ask.
    static Runner runner({
        .coinsKey = "RAC_PELLMAR_COINS",
        .characterKey = "RAC_PELLMAR_CURRENT_CHARACTER",
        .giftKey = "RAC_PELLMAR_NEXT_DAILY_REWARD_TIME",
        .growBox = 1.5f,
    });
    return runner;
}

void RAC_CharacterScroller::selected(RunnerCharacter& character) {
    findOne<RAC_PlayerController>()->dress(character);
}

namespace Pellmar {

void RAC_SoundManager::created() {
    RunnerSounds::created();
    Instance = *this;
}

void RAC_ScreenshotSharer::created() {
    RAC_PlayerController::PlayerDied.add(*this, [this] { capture(); });
}

// A second camera copies the main one's place and settings at the moment of the crash, and its
// object is destroyed at the end of that frame.
Routine RAC_ScreenshotSharer::capture() {
    const Camera& main = *mainCamera();
    Ref<Object> eye = makeObject("Crash");
    eye->setPosition(main.object().position());
    eye->setTurn(main.object().turn());
    Camera& camera = eye->add<Camera>();
    camera.perspective = main.perspective;
    camera.fieldOfView = main.fieldOfView;
    camera.background = main.background;
    camera.pictureSize = screenSize();
    CapturedScreenshot = camera.picture();
    co_await frameEnd();
    destroy(eye);
}

}  // namespace Pellmar

}  // namespace endless_runners::crashy_racing
