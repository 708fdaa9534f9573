#pragma once
// A course that rests the eyes: a calm film, or a voice to listen to. It has no clock; the child ends it,
// once one of the two has played out, or neither can be had.
#include "core/media/url_loaders.h"
#include "core/state/singletons.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"

namespace courses::relaxation {

class AudioViewType : public Component {
public:
    Ref<Slider> SliderAudio;
    Ref<Text> TextTime;
    Ref<SoundSource> AudioPlayer;
    Ref<Toggle> AudioToggle;  // on: paused
    Ref<LoadTextureUrl> Picture;
    Signal<> playedOut, failed;

    void OpenAudioViewType();
    void UpdateSlider();
    void TogglePauseUnPause();
    void PauseAudio();
    void UnPauseAudio();

    void frame() override;
    void disabled() override;
    FIELDS(SliderAudio, TextTime, AudioPlayer, AudioToggle, Picture, UpdateSlider, TogglePauseUnPause)

private:
    void Success(const Sound& clip);
    void showTime();
};

class AudioVideoController : public ComponentSingleton<AudioVideoController> {
public:
    Ref<LoadVideoUrl> Video;
    Ref<AudioViewType> AudioView;
    Ref<Object> EndButton;

    void ButtonVideoplay();
    void ButtonOpenAudio();
    void ButtonCloseAudio();
    void ButtonGameEndCheckPoint();
    void ButtonBlackHome();

    void started() override;
    void destroyed() override;
    FIELDS(Video, AudioView, EndButton, ButtonOpenAudio, ButtonCloseAudio, ButtonGameEndCheckPoint,
           ButtonBlackHome)

private:
    void offerEndWithoutBoth();

    bool ending = false, filmFailed = false, voiceFailed = false;
};

}  // namespace courses::relaxation
