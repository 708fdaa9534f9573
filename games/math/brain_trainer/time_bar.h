#pragma once
#include "engine/ui/slider.h"
#include "engine/ui/text.h"

namespace math::brain_trainer {

class MAGameManager;

// The time of a level. It takes stars as it runs down, but ends nothing.
class MATimeBar : public Component {
public:
    Ref<ProgressBar> bar;
    Ref<Text> TextTimer;

    float size = 1;  // what is left
    float step = 0;  // lost each second
    bool startTimer = false;

    // Its size stays while it stands, so these also pause it and let it go on.
    void StartScrollBar() { startTimer = true; }
    void StopScrollBar() { startTimer = false; }
    void ResetScrollBar();
    void SetStep(float stepValue) { step = stepValue; }

    void frame() override;
    FIELDS(bar, TextTimer)

private:
    void TakeOfStar(MAGameManager& gameManager);
    void show();

    int currentStarInBar = 0;  // that it has yet to take
};

}  // namespace math::brain_trainer
