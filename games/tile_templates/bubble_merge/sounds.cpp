#include "games/tile_templates/bubble_merge/sounds.h"

#include "engine/world/single.h"

namespace tile_templates::bubble_merge {

void MCPAudioController::created() { claim(Instance, *this, Newcomer::leaves); }

void MCPAudioController::PlaySound(std::string name) {
    // A dozen knocks in the same instant would add up to a bang.
    if (std::exchange(lastFrames[name], frameNumber()) == frameNumber()) return;
    for (const Clip& clip : AudioClips)
        if (clip.name == name) AudioSource->playOnce(clip.sound);
}

}  // namespace tile_templates::bubble_merge
