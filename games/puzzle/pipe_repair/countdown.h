#pragma once
// A level's time, and the bar whose stars fall off as it runs out.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/world/signal.h"

namespace puzzle::pipe_repair {

class RepairExpertProgress : public Component {
public:
    Picture starOff;
    std::vector<Ref<Image>> levelStars;  // the first one falls first
    Ref<ProgressBar> fill;
    Sound DropStarSFX;
    int starsCount = 3;

    void SetProgress(float seconds, int starsTimePeriod);

    FIELDS(starOff, levelStars, fill, DropStarSFX)

private:
    void DropUIStar(Image& star);
};

class RepairExpertTimer : public Component {
public:
    Ref<Text> uiText;
    Ref<RepairExpertProgress> progress;
    Signal<> onTimeUp;

    void Reset(int starsTimePeriod);  // to the whole time, paused
    void Pause() { isPaused = true; }
    void Resume() { isPaused = false; }

    void frame() override;
    FIELDS(uiText, progress)

private:
    void ApplyTime();

    bool isPaused = true;
    double timeCounter = 0;
    int period = 0;
};

}  // namespace puzzle::pipe_repair
