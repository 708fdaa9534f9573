#pragma once
#include "engine/base/json.h"
#include "engine/media/sound.h"

namespace tile_templates::bubble_merge {

// Plays the game's sounds by name, one over the other.
class MCPAudioController : public Component {
public:
    struct Clip {
        std::string name;
        Sound sound;
        RECORD(name, sound)
    };
    static inline Ref<MCPAudioController> Instance;

    std::vector<Clip> AudioClips;
    Ref<SoundSource> AudioSource;

    void PlaySound(std::string name);

    void created() override;
    FIELDS(AudioClips, AudioSource, PlaySound)

private:
    std::map<std::string, int64_t> lastFrames;
};

inline void playSound(std::string name) { MCPAudioController::Instance->PlaySound(std::move(name)); }

}  // namespace tile_templates::bubble_merge
