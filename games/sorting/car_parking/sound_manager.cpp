#include "games/sorting/car_parking/sound_manager.h"

namespace sorting::car_parking {

void CarParkingSoundManager::created() {
    Instance = *this;
    musicAudio = object().add<SoundSource>();
    soundFx = object().add<SoundSource>();
    musicAudio->volume = musicMenuVolume;
    PlayMusic(musicsMenu);
}

void CarParkingSoundManager::PlaySfx(const Sound& clip, float volume) {
    if (Instance && clip) Instance->soundFx->playOnce(clip, volume);
}

void CarParkingSoundManager::PlaySfx(const std::vector<Sound>& clips, float volume) {
    PlaySfx(pick(clips), volume);
}

void CarParkingSoundManager::PlayMusic(const Sound& clip, bool loop) {
    if (!Instance || !clip) return;
    Instance->musicAudio->loop = loop;
    Instance->musicAudio->play(clip);
}

void CarParkingSoundManager::PlayMusic(const std::vector<Sound>& clips, bool loop) {
    PlayMusic(pick(clips), loop);
}

void CarParkingSoundManager::Click() {
    if (Instance) PlaySfx(Instance->soundClick);
}

}  // namespace sorting::car_parking
