#include "games/kit/sound_switch.h"

#include "core/state/local_prefs.h"
#include "engine/media/sound.h"
#include "engine/ui/toggle.h"

void SoundSwitch::created() {
    get<Toggle>()->onChange.add(*this, [this](bool heard) {
        setAppVolume(heard ? 1 : 0);
        if (!key.empty()) LocalPrefs::SetInt(key, heard);
    });
}

void SoundSwitch::enabled() {
    if (!key.empty()) setAppVolume(LocalPrefs::GetInt(key, 1) == 1 ? 1 : 0);
    get<Toggle>()->setSilently(appVolume() > 0);
}
