#include "games/kit/sound_switch.h"

#include "engine/media/sound.h"
#include "engine/ui/toggle.h"

void SoundSwitch::created() {
    get<Toggle>()->onChange.add(*this, [](bool heard) { setAppVolume(heard ? 1 : 0); });
}

void SoundSwitch::enabled() { get<Toggle>()->setSilently(appVolume() > 0); }
