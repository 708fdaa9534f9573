#pragma once
// The second step: five eggs, the eggbeater, then the milk. One eye has the bowl, the other what goes into
// it.
#include "engine/media/sound.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "games/vision/cake_baking/cake_baking.h"

namespace vision::cake_baking {

class Mixing : public Component {
public:
    Ref<BackCakeManager> Manager;
    Ref<Button> EggButton, EggbeaterButton, MilkButton;
    Ref<Object> NextButton;
    Ref<Image> EggbeaterImage, ReminderImage;  // the bowl, and what the cook asks for
    Ref<Image> inHand;                         // at work over the bowl
    std::vector<Picture> EggbeaterSp;          // the bowl after each press
    Sound eggSound, eggbeaterSound, milkSound, doneSound;

    void ButtonMakeChick();

    void started() override;
    FIELDS(Manager, EggButton, EggbeaterButton, MilkButton, NextButton, EggbeaterImage, ReminderImage, inHand,
           EggbeaterSp, eggSound, eggbeaterSound, milkSound, doneSound, ButtonMakeChick)

private:
    Ref<Button> due() const;  // none when all is mixed
    void allow(const Ref<Button>& tool);
    void showWork(const Ref<Button>& tool);
    void pressDone();

    int GameIndex = 0;  // presses that are through
};

}  // namespace vision::cake_baking
