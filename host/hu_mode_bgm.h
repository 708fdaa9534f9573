#pragma once
#include "core/media/url_loaders.h"
#include "core/state/singletons.h"

// The app's own music, which the home page names. It rests while a course runs.
class HUModeBgm : public ComponentSingleton<HUModeBgm> {
public:
    Ref<LoadAudioUrl> audioLoader;

    void PlayModelBgm(const std::string& softwareMusic);  // the same address again changes nothing
    void SetMute(bool on);                                // true: music is on
    void PlayBgm();                                       // from the start
    void PauseBgm();
    void UnPauseBgm();
    void PlayBgmMusic(const Sound& clip);
    FIELDS(audioLoader, SetMute, PlayBgm, PauseBgm, UnPauseBgm)

private:
    std::optional<std::string> address;
};
