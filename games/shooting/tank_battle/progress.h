#pragma once
// What the game counts and keeps: points, time, and the stars of each stage.
#include "engine/ui/text.h"
#include "engine/world/routine.h"

namespace shooting::tank_battle {

// A number that counts up or down to its new value, with the change beside it. Changes wait for each other.
class BTB_ScoreUI : public Component {
public:
    Ref<Text> scoreDisplay, scoreAddText;
    Color colorBonus, colorMinus;
    float speedDisplayText = 2;  // of the change's opacity, a second

    void AddSccore(int change) { scoreAdds.push_back(change); }
    void Inital(int score);

    void created() override;
    void frame() override;
    FIELDS(scoreDisplay, scoreAddText, colorBonus, colorMinus, speedDisplayText)

private:
    Routine AppearScoreAdd(int change);
    void show(int score);

    std::vector<int> scoreAdds;
    int currentScoreDisplay = 0;
    bool canDisplay = false;
};

class BTB_TimeGameController : public Component {
public:
    Ref<Text> timeText;

    double currentTimer = 0;  // seconds of the stage

    void TimeStartRun();
    void TimeStopRun() { timerRun = false; }
    std::string GetTimeString() const;

    void frame() override;
    FIELDS(timeText)

private:
    int shown = 0;  // seconds; one more at a time, whatever a frame took
    bool timerRun = false;
};

// The stars of each stage: 0 once it is open, 1 to 3 once it is won.
std::string starsKey(int stage);
std::vector<int> storedStars();

class BTB_PersistentData : public Component {
public:
    static inline Ref<BTB_PersistentData> now;
    Ref<BTB_ScoreUI> scoreUi;
    Ref<BTB_TimeGameController> timeUI;
    float timeFor3Star = 120, timeFor2Star = 180;  // seconds

    int LimitStage = 0;   // the last one that there is
    int CurrentStar = 0;  // of the stage that was won last

    int CurrentScore() const { return score; }
    void setCurrentScore(int value);
    void SaveStageStatus(int stage, bool isUnlock);

    void created() override;
    FIELDS(scoreUi, timeUI, timeFor3Star, timeFor2Star)

private:
    int score = 0;
};

}  // namespace shooting::tank_battle
