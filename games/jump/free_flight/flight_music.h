#pragma once
#include "engine/draw/screen_effects.h"
#include "engine/media/sound.h"

namespace jump::free_flight {

// One tune on the ground, another one in the air.
class FK_MusicController : public Component {
public:
    Ref<SoundSource> menu, gameplay;
    bool playOnStart = true;
    bool changeMusicOnTakeOff = true;
    float menuMusicFadeOutSpeed = 1;  // 1: in 10 seconds

    virtual void Pause();
    virtual void UnPause();
    void OnPlayClicked() { FadeOutMenu(); }
    void StartGameplay();
    void StartGameplayCore();
    Routine FadeOutMenu();
    Routine FadeOutGameplay();

    void created() override;
    void enabled() override;
    void disabled() override;
    FIELDS(menu, gameplay, playOnStart, changeMusicOnTakeOff, menuMusicFadeOutSpeed, Pause, UnPause)

private:
    float _initMenuVolume = 1;
};

// The morning is pale until the aeroplane takes off.
class FK_SaturationController : public Component {
public:
    void OnTakeOff() { ease(); }

    void started() override;
    void enabled() override;
    void disabled() override;
    FIELDS()

private:
    Routine ease();
    void listen();

    Ref<ScreenEffects> _colorCorrectionFx;
    double _saturationTweenStartTime = 0;
};

}  // namespace jump::free_flight
