#pragma once
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "games/kit/runner.h"

struct RunnerSound {
    Sound clip;
    int simultaneousPlayCount = 0;  // heard right now, where the runner limits them
    RECORD(clip)
};

// The sounds that all runners have.
class RunnerSounds : public Component {
public:
    virtual Runner& runner() const = 0;
    static inline Ref<RunnerSounds> any;  // the scene's

    RunnerSound button, coin, gameOver, tick, rewarded, unlock;
    Ref<SoundSource> sfxSource;

    void PlaySound(RunnerSound& sound);

    void created() override { any = *this; }
    FIELDS(button, coin, gameOver, tick, rewarded, unlock, sfxSource)

private:
    Routine playLimited(RunnerSound& sound);
};

FIELDS_IN_SOURCE(RunnerSounds)
