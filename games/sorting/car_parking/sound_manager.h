#pragma once
// The game's own music and its effects. Without a manager, or without a clip, nothing plays.
#include "engine/media/sound.h"

namespace sorting::car_parking {

class CarParkingSoundManager : public Component {
public:
    static inline Ref<CarParkingSoundManager> Instance;

    Sound musicsMenu, soundSuccess, soundGameover, soundClick;
    float musicMenuVolume = 0.5f;
    Ref<SoundSource> musicAudio, soundFx;

    static void PlaySfx(const Sound& clip, float volume = 1);
    static void PlaySfx(const std::vector<Sound>& clips, float volume = 1);  // one of them
    static void PlayMusic(const Sound& clip, bool loop = true);
    static void PlayMusic(const std::vector<Sound>& clips, bool loop = true);
    static void Click();
    static void ResetMusic() { Instance->musicAudio->restart(); }
    static void PauseMusic(bool isPause) { Instance->musicAudio->mute = isPause; }  // it runs on, unheard
    static float& MusicVolume() { return Instance->musicAudio->volume; }
    static float& SoundVolume() { return Instance->soundFx->volume; }

    void created() override;
    FIELDS(musicsMenu, soundSuccess, soundGameover, soundClick, musicMenuVolume)
};

}  // namespace sorting::car_parking
