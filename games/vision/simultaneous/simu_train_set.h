#pragma once
// The training's settings, which all simultaneous-vision games share: what blinks, and how fast. It is part
// of simultaneous/game, where a game only tells its `blinkFactor`; what blinks carries a BackCakeBlink.
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"

namespace vision {

class SimuTrainSet : public Component {
public:
    enum Choice { player, other, oneColor, atRandom };
    static inline int NowChoice = atRandom;

    float factor = 0;  // from the stored step to the blinking's speed; 0: nothing blinks, and no panel
    bool takesNearest = false;  // for a stored choice that is none; else nothing blinks then
    Ref<::Slider> Slider;
    Ref<Text> TextSlider;
    Ref<::ToggleGroup> ToggleGroup;
    Ref<Object> neighbour;  // the usual settings, which make room

    bool PlayerSet = false, OtherSet = false, OneColorSet = false;
    void TrainSetting();  // at the start of each game
    float speed() const { return float(step) * factor; }

    void OnSliderValueChanged(float value);
    void OnToggleClicked();

    void created() override;
    void enabled() override { AboutStored(); }
    FIELDS(factor, takesNearest, Slider, TextSlider, ToggleGroup, neighbour, OnSliderValueChanged)

private:
    void AboutStored();

    std::vector<Ref<Toggle>> toggles;
    int step = 0;
};

}  // namespace vision
