/*
 * Plays effects, speech and music behind two flags kept in the local preferences. Effects and
 * speech check fxEnable when they are called. Music is compared with its flag on every frame, so
 * ToggleMusic only flips the flag and frame() does the starting or stopping.
 */
#include "games/math/brain_trainer/sound_manager.h"

#include "core/state/local_prefs.h"
#include "engine/media/tap_sound.h"
#include "games/math/brain_trainer/player_data.h"

namespace math::brain_trainer {

void MASoundManager::SetPlayerPrefAudioInGame() {
    fxEnable = LocalPrefs::GetInt(MAPlayerDataManager::fxKey, 1) == 1;
    musicEnable = LocalPrefs::GetInt(MAPlayerDataManager::musicKey, 1) == 1;
    fxSwitch->setSilently(fxEnable);
    musicSwitch->setSilently(musicEnable);
    // The app's buttons would click by themselves, whatever the switch says.
    for (auto& tap : object().root().getAllBelow<TapSound>(true)) tap->clip = {};
}

void MASoundManager::PlaySound(const Sound& clip) const {
    if (clip && fxEnable) playOnce(clip);
}

// Empty words stop the voice just as switched-off effects do, which is how ToggleFx cuts a
// sentence short.
void MASoundManager::say(const Sound& words) {
    if (words && fxEnable) voice->play(words);
    else voice->stop();
}

void MASoundManager::PlayMusic(Sound clip) {
    if (musicPlays) StopMusic();
    if (!clip || !musicEnable) return;
    audioSource_Music->volume = musicVolume;
    audioSource_Music->play(currentMusic = clip);
    musicPlays = true;
}

void MASoundManager::StopMusic() {
    audioSource_Music->stop();
    musicPlays = false;
}

// The flag flips before click(), so the click is heard when effects go on and not when they go
// off.
void MASoundManager::ToggleFx() {
    LocalPrefs::SetInt(MAPlayerDataManager::fxKey, fxEnable = !fxEnable);
    say({});
    click();
}

void MASoundManager::ToggleMusic() {
    LocalPrefs::SetInt(MAPlayerDataManager::musicKey, musicEnable = !musicEnable);
    click();
}

void MASoundManager::frame() {
    audioSource_Music->volume = musicVolume;
    if (musicEnable != musicPlays) PlayMusic(currentMusic);  // which only stops it while music is off
}

}  // namespace math::brain_trainer
