/*
 * Plays one of three films with music and lets the settings hold it. begin restarts the music and
 * loads the film that was chosen or drawn. Setting pauses the film, Continue closes the settings
 * and plays on, and Restart rewinds film and music before it does the same.
 */
#include "games/vision/afterimage_relax/afterimage_relax.h"

#include "core/web/https_config.h"
#include "games/kit/game_shell.h"
#include "games/kit/headset_choice.h"

namespace vision::afterimage_relax {

namespace {
// The index from the dropdown picks the film, so its options must keep this order.
constexpr const char* films[] = {"/VideoPlayer/AfterimageRelaxation/StarrySky.mp4",
                                 "/VideoPlayer/AfterimageRelaxation/BalloonVortex.mp4",
                                 "/VideoPlayer/AfterimageRelaxation/UnderwaterWorld.mp4"};
constexpr int filmCount = std::size(films);
}  // namespace

void AIRGameController::begin(int) {
    audioSource->restart();
    SlectSkin(chosenOrDrawn(DropdownSkin, filmCount));
}

void AIRGameController::SlectSkin(int index) {
    // An index outside 0 to 2 loads nothing.
    if (index >= 0 && index < filmCount)
        LoadVideoUrl->VideoLoading("放松训练", HttpsConfig::ResourceUrl + films[index]);
}

void AIRGameController::Setting() {
    videoPlayer->pause();
    shell().openSettings();
}

void AIRGameController::Continue() {
    shell().settings->setOn(false);
    // The start page has these settings too, and a film that failed waits for its own button.
    if (running() && !LoadVideoUrl->VideoFail->on()) LoadVideoUrl->ButtonVideoPlay();
}

void AIRGameController::Restart() {
    videoPlayer->setPosition(0);
    audioSource->restart();
    Continue();
}

}  // namespace vision::afterimage_relax
