#include "games/physics_drawing/line_driving/sounds.h"

namespace physics_drawing::line_driving {

void LD_AudioManager::created() {
    instance = *this;
    for (LD_Sound& sound : sounds) {
        sound.source = object().add<SoundSource>();
        sound.source->clip = sound.clip;
        sound.source->volume = sound.volume;
        sound.source->pitch = sound.pitch;
        sound.source->loop = sound.loop;
    }
}

void LD_AudioManager::Play(std::string name) {
    auto found = std::ranges::find(sounds, name, &LD_Sound::name);
    if (found != sounds.end()) found->source->restart();
}

}  // namespace physics_drawing::line_driving
