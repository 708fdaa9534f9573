#pragma once
// One of a game's own sounds, by its name without the folder.
//
//     playOnce(soundNamed(audioClips, "Coin"));
#include <string>
#include <vector>

#include "engine/media/sound.h"

// Silence when there is none.
inline Sound soundNamed(const std::vector<Sound>& sounds, const std::string& name) {
    const std::string ending = "/" + name;
    for (const Sound& sound : sounds)
        if (sound && sound.name().ends_with(ending)) return sound;
    return {};
}
