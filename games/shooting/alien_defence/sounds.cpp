/*
 * Plays a random clip on the first idle source of its group, adds a source while the group has
 * fewer than its voices, and otherwise drops the sound.
 */
#include "games/shooting/alien_defence/sounds.h"

#include "engine/base/random.h"

namespace shooting::alien_defence {

void AD_SoundManager::PlayAudio(Group group) {
    const Sound clip = pick((this->*group).clips);
    int voices = 0;
    for (auto& [owner, source] : sources) {
        if (owner != group) continue;
        if (!source->playing()) return source->play(clip);
        voices++;
    }
    if (voices >= (this->*group).voices) return;
    sources.emplace_back(group, object().add<SoundSource>());
    sources.back().second->play(clip);
}

}  // namespace shooting::alien_defence
