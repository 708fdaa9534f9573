/*
 * Plays a runner's sounds, freely or, if soundsAtOnce is above zero, with at most that many
 * counted plays of one RunnerSound.
 */
#include "games/kit/runner_sounds.h"

void RunnerSounds::PlaySound(RunnerSound& sound) {
    if (!sound.clip) return;
    if (runner().rules.soundsAtOnce > 0) playLimited(sound);
    else sfxSource->playOnce(sound.clip);
}

Routine RunnerSounds::playLimited(RunnerSound& sound) {
    if (sound.simultaneousPlayCount >= runner().rules.soundsAtOnce) co_return;
    sound.simultaneousPlayCount++;
    sfxSource->playOnce(sound.clip, 1 / float(sound.simultaneousPlayCount));
    // Its place is free again after this part of the clip.
    co_await seconds(sound.clip.length() * runner().rules.soundPart);
    sound.simultaneousPlayCount--;
}

FIELDS_HERE(RunnerSounds)
