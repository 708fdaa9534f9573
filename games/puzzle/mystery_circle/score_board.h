#pragma once
// Score, best score and the streak of cleared rows that multiplies the points.
#include "engine/ui/text.h"

namespace puzzle::mystery_circle {

class ScoreBoard : public Component {
public:
    Ref<Text> UI_CurrentScore, UI_BestScore;

    int CurrentScore = 0, BestScore = 0;
    int ComboCounter = 0;  // rows, since the last move that cleared none

    void reset();
    void ComboAction(int rows);
    void endCombo();
    void ScoreAction(int cells);
    bool isNewBest() const { return CurrentScore > formerBest; }

    void started() override { reset(); }
    FIELDS(UI_CurrentScore, UI_BestScore)

private:
    void ScoreCountTo(int target);
    void show(int points);

    int formerBest = 0;  // when this game began
    Tween counting;
};

}  // namespace puzzle::mystery_circle
