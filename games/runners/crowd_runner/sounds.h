#pragma once
#include "engine/media/sound.h"

namespace runners::crowd_runner {

// The game's sounds by their names. One that is still heard isn't begun anew.
class CrowdAudioManager : public Component {
public:
    std::vector<Sound> sounds;
    std::vector<Sound> tones;  // of the stairs, rising

    void Play(const std::string& soundName, bool varyPitch = false);
    void restart(const std::string& soundName);
    void playTone(int line);
    FIELDS(sounds, tones)

private:
    Ref<SoundSource> source(const std::string& soundName);
    std::vector<std::pair<std::string, Ref<SoundSource>>> sources;
};

}  // namespace runners::crowd_runner
