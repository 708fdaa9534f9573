#pragma once
// One arrow: on the board, in the queue, in the bow or in a target. It points along its +y.
#include "engine/world/routine.h"
#include "games/sorting/arrow_rush/rules.h"

namespace sorting::arrow_rush {

// One of the models of an arrow or a target.
class ArrowRushArrowColor : public Component {
public:
    int colIndex = noColor;
    FIELDS(colIndex)
};

// Shows the model of this colour alone, and answers it.
Ref<ArrowRushArrowColor> showOnly(const std::vector<Ref<ArrowRushArrowColor>>& models, int colIndex);

// A new arrow shoots up into its cell.
class ArrowRushArrowAnim : public Component {
public:
    void ShowItem(float delayTimer);
    void ResetMe();
    FIELDS()

private:
    Routine appear(float delay);
};

class ArrowRushShovelRotAnim : public Component {
public:
    void Stop() { _stopped = true; }

    void enabled() override;
    void frame() override;
    FIELDS()

private:
    float _timeOffset = 0, _timer = 0;
    bool _stopped = false;
};

class ArrowRushArrow : public Component {
public:
    Ref<ArrowRushArrowAnim> animHandler;
    std::vector<Ref<ArrowRushArrowColor>> arrowCols;
    Ref<ArrowRushShovelRotAnim> rotAnim;

    void ShowColor(int colIndex);
    int GetColorIndex() const { return _arrowCol ? _arrowCol->colIndex : noColor; }
    bool IsEmpty() const { return GetColorIndex() == noColor; }
    void ResetPos();
    void OnShoot() { rotAnim->Stop(); }
    FIELDS(animHandler, arrowCols, rotAnim)

private:
    Ref<ArrowRushArrowColor> _arrowCol;
};

}  // namespace sorting::arrow_rush
