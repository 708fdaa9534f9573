#pragma once
// The clock of a shape, the stars that it is still worth, and the panels of a finished one.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/timers.h"
#include "games/literacy/tracing_book/shape.h"

namespace literacy::tracing_book {

class ETB_Progress : public Component {
public:
    Picture starOn, starOff;
    std::vector<Ref<Image>> levelStars;
    Ref<Image> progressImage;
    Ref<ETB_Shape> shape;  // whose periods count
    int starsNumber = 3;

    void SetProgress(float seconds);
    FIELDS(starOn, starOff, levelStars, progressImage)
};

class ETB_Timer : public Component {
public:
    Ref<Text> uiText;
    Ref<ETB_Progress> progress;
    int timeInSeconds = 0;

    void Stop() { ticking.cancel(); }
    void Reset();  // runs from 0
    FIELDS(uiText, progress)

private:
    Timer ticking;
    int ticks = 0;
};

// The stars that were won.
class ETB_WinDialog : public Component {
public:
    Sound starSoundEffect;
    Ref<SoundSource> effectsAudioSource;
    Ref<ETB_Progress> eTB_Progress;
    std::vector<Ref<Object>> objectsStar;

    void Show();
    void Hide();
    void enabled() override { Hide(); }
    FIELDS(starSoundEffect, effectsAudioSource, eTB_Progress, objectsStar)

private:
    Routine showStars();
};

class ETB_Dialog : public Component {
public:
    Ref<Object> PanelPass;

    void Show() { PanelPass->setOn(true); }
    void Hide() { PanelPass->setOn(false); }
    FIELDS(PanelPass, Show, Hide)
};

}  // namespace literacy::tracing_book
