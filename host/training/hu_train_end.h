#pragma once
#include "core/media/url_loaders.h"
#include "engine/ui/text.h"

// The rest after a course: the game stands still, a picture says what to do, and four digits count down.
class HUTrainEnd : public Component {
public:
    Ref<LoadTextureUrl> picture;
    Ref<LoadAudioUrl> voice;                  // outside of this panel: it still speaks when the panel is gone
    std::vector<Ref<Text>> TextTrainEndList;  // tens and units of the minutes, then of the seconds

    void OpenTrainEndPanel();
    void ButtonCloseTrainEndPanel();  // and back to the plan
    void Volume();                    // up, but for what plays now
    void leave();                     // and nowhere

    void frame() override;
    FIELDS(picture, voice, TextTrainEndList, ButtonCloseTrainEndPanel)

private:
    double restTime = 0;
    bool resting = false;
};
