/*
 * Holds the sounds and music of the game in one manager, where pausing, resuming and stopping all
 * go through a single music source, so one track is controlled at a time.
 */
#pragma once
#include "games/road_runners/road_kit/characters.h"

namespace road_runners::blocky_snake {

// Sounds and music, each with a switch in the stored settings.
class B_S_SoundManager : public SoundManager {
public:
    Ref<SoundSource> musicSource;
    Sound collectBody, enableShield, enableMagnetMode, knockBlock, destroyBlock, destroyBody, playerDead;
    std::vector<Sound> backgrounds;  // music, one for each place

    bool IsSoundOff() const;
    bool IsMusicOff() const;
    void ToggleSound();
    void ToggleMusic();

    void PlayMusic(int place, float volumeUpTime);
    // These three use musicSource without a test, so it has to be set before they are called.
    void PauseMusic() { musicSource->pause(); }
    void ResumeMusic() { musicSource->resume(); }
    void StopMusic() { musicSource->stop(); }

    void created() override;
    FIELDS_OF(SoundManager, musicSource, collectBody, enableShield, enableMagnetMode, knockBlock,
              destroyBlock, destroyBody, playerDead, backgrounds, ToggleSound, ToggleMusic)

private:
    void mute();
};

}  // namespace road_runners::blocky_snake
