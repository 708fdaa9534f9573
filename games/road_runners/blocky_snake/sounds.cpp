#include "games/road_runners/blocky_snake/sounds.h"

#include "core/state/local_prefs.h"

namespace road_runners::blocky_snake {

namespace {
constexpr const char *SOUND_PPK = "B_S_SOUND_KEY", *MUSIC_PPK = "B_S_MUSIC_KEY";
constexpr float musicVolume = 0.3f;
}  // namespace

void B_S_SoundManager::created() {
    SoundManager::created();
    for (const char* key : {SOUND_PPK, MUSIC_PPK})
        if (!LocalPrefs::HasKey(key)) LocalPrefs::SetInt(key, 1);
    mute();
}

bool B_S_SoundManager::IsSoundOff() const { return LocalPrefs::GetInt(SOUND_PPK, 1) == 0; }
bool B_S_SoundManager::IsMusicOff() const { return LocalPrefs::GetInt(MUSIC_PPK, 1) == 0; }

void B_S_SoundManager::ToggleSound() {
    LocalPrefs::SetInt(SOUND_PPK, IsSoundOff());
    mute();
}

void B_S_SoundManager::ToggleMusic() {
    LocalPrefs::SetInt(MUSIC_PPK, IsMusicOff());
    mute();
}

void B_S_SoundManager::mute() {
    sfxSource->mute = IsSoundOff();
    if (musicSource) musicSource->mute = IsMusicOff();
}

void B_S_SoundManager::PlayMusic(int place, float volumeUpTime) {
    if (IsMusicOff() || place < 0 || place >= int(backgrounds.size())) return;
    musicSource->loop = true;
    musicSource->volume = 0;
    musicSource->play(backgrounds[place]);
    change(*musicSource, musicSource->volume, musicVolume, volumeUpTime).unscaled();
}

}  // namespace road_runners::blocky_snake
