/*
 * Gives each sound name one source, made when first asked for and kept for later calls. Play and
 * restart both go through it, while tones are played without such a source.
 */
#include "games/runners/crowd_runner/sounds.h"

#include "engine/base/random.h"
#include "games/kit/sound_named.h"

namespace runners::crowd_runner {

namespace {
constexpr float highestPitch = 1.1f;
}

Ref<SoundSource> CrowdAudioManager::source(const std::string& soundName) {
    for (auto& [name, source] : sources)
        if (name == soundName) return source;
    SoundSource& made = makeObject(soundName, object())->add<SoundSource>();
    made.clip = soundNamed(sounds, soundName);
    return sources.emplace_back(soundName, made).second;
}

void CrowdAudioManager::Play(const std::string& soundName, bool varyPitch) {
    Ref<SoundSource> player = source(soundName);
    if (player->playing()) return;
    if (varyPitch) player->pitch = randomFloat(1, highestPitch);
    player->restart();
}

void CrowdAudioManager::restart(const std::string& soundName) { source(soundName)->restart(); }

void CrowdAudioManager::playTone(int line) {
    if (!tones.empty()) playOnce(tones[std::min(size_t(line), tones.size() - 1)]);
}

}  // namespace runners::crowd_runner
