#pragma once
// The game's sounds by their names.
#include "engine/base/json.h"
#include "engine/media/sound.h"

namespace physics_drawing::line_driving {

struct LD_Sound {
    std::string name;
    Sound clip;
    float volume = 1, pitch = 1;
    bool loop = false;
    Ref<SoundSource> source{};
    RECORD(name, clip, volume, pitch, loop)
};

class LD_AudioManager : public Component {
public:
    static inline Ref<LD_AudioManager> instance;
    std::vector<LD_Sound> sounds;

    void Play(std::string name);

    void created() override;
    FIELDS(sounds, Play)
};

}  // namespace physics_drawing::line_driving
