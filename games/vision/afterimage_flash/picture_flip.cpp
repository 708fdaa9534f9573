/*
 * Shows a picture on white, then black, over and over. prepare starts the fetch of the skin
 * without waiting for it, and begin adds VisibilityRoutine, which holds until there are pictures.
 * Only then does it set isGame, which lets frame count TotalTime down and end the game, so a slow
 * fetch takes nothing from the exercise time.
 */
#include "games/vision/afterimage_flash/picture_flip.h"

#include "games/kit/game_shell.h"
#include "games/kit/skins.h"
#include "games/vision/afterimage_flash/skin_choice.h"

namespace vision::afterimage_flash {

namespace {
constexpr int showingsOfEach = 2;
constexpr float controlsInTheDark = 0.15f;
}  // namespace

void PSTGameController::created() { listSkins(*DropdownSkin); }

void PSTGameController::ButtonMusic() { audioSource->volume = ToggleMusic->checked ? 1 : 0; }

// The pictures come while the child listens to the introduction.
Task<bool> PSTGameController::prepare() {
    SkinAssetBundleRequest();
    co_return true;
}

Routine PSTGameController::SkinAssetBundleRequest() {
    // After a failed fetch Skins stays empty, and VisibilityRoutine goes on waiting.
    if (co_await fetchChosenSkin(*DropdownSkin)) Skins = skinPictures(DropdownSkin->chosen);
}

Task<> PSTGameController::intro() {
    if (!shell().beganAtOnce()) audioSource->play(GetSoundCilp("后像音频"));
    return Exercise::intro();
}

void PSTGameController::begin(int) {
    audioSource->stop();
    round.add(VisibilityRoutine());
}

Routine PSTGameController::VisibilityRoutine() {
    while (Skins.empty()) co_await nextFrame();
    isGame = true;
    // The loop has no end of its own. At 3 s and 2 s a picture takes 10 s, so 120 s have room for
    // twelve; a smaller skin starts over.
    for (size_t next = 0;; next = (next + 1) % Skins.size()) {
        Item->picture = Skins[next];
        for (int showing = 0; showing < showingsOfEach; showing++) {
            setLight(true);
            co_await seconds(showDuration);
            setLight(false);
            co_await seconds(hideDuration);
            audioSource->playOnce(GetSoundCilp("Flip"));
        }
    }
}

void PSTGameController::setLight(bool on) {
    Item->object().setOn(on);
    BlackPanel->color = on ? Color::white : Color::black;
    Controls->alpha = on ? 1 : controlsInTheDark;
}

void PSTGameController::frame() {
    if (!isGame) return;
    TotalTime = std::max(TotalTime - frameTime(), 0.f);
    if (TotalTime <= 0) GameOver();
}

void PSTGameController::ended(bool) {
    isGame = false;
    audioSource->playOnce(GetSoundCilp("训练完成"));
}

}  // namespace vision::afterimage_flash
