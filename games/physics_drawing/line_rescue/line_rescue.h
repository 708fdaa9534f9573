#pragma once
// Line rescue: the child draws one line that saves a boy or a goat.
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/kit/purse.h"
#include "games/physics_drawing/falling_line.h"
#include "games/physics_drawing/line_rescue/stage.h"

namespace physics_drawing::line_rescue {

constexpr const char* currentLevelKey = "LineRescueCurrentLevel";  // from 0
constexpr const char* gemsKey = "LineRescueGems";

// The child draws one line. Then the level comes alive, and what has happened when the countdown is over
// decides.
class LineRescueGameManager : public KitGame {
public:
    static inline Ref<LineRescueGameManager> instance;

    Data<std::vector<Level>> Levels;
    Ref<LineRescueLevel> mLevel;
    Ref<Object> drawing;
    Ref<Text> timerText, questionTxt, levelTxt;
    std::vector<Ref<Text>> gemsTxt;  // in play, and on the page after a win
    Ref<Object> winTick, failTick;
    Sound winAudio, failAudio, CoinGet;
    float cownDownTimer = 5;  // seconds from the line to the result

    int levelIndex = 0;
    float timer = 0;
    bool startTimer = false;
    bool isWin = false;  // the result is there, whatever it is

    bool undecided() const { return !isWin; }
    void StartToCheckWin();
    void CheckResult();
    void Continue();
    void ShowHint();
    void ShowGems(int gems);

    void created() override;
    void begin(int) override;
    void frame() override;
    FIELDS_OF(KitGame, Levels, mLevel, drawing, timerText, questionTxt, gemsTxt, levelTxt, winTick, failTick,
              winAudio, failAudio, CoinGet, cownDownTimer, StartToCheckWin, Continue, ShowHint)

private:
    const Level& level() const { return (*Levels)[levelIndex]; }
    Routine ShowFailIE();
};

// After a win a mark swings over a bar. Where the child stops it, it tells how many gems there are.
class LineRescueUIWin : public Component {
public:
    float speed = 300;  // of the mark
    int startingPoint = 0;
    std::vector<Vec2> points;     // its way, again and again
    std::vector<Vec2> gemPoints;  // where gems start, and where they land
    Ref<Object> uiGemTemplate, gemRoot;
    Ref<Object> bonusIndify;  // the mark
    Ref<Object> nextBtn;
    Ref<Text> bonusCoinTxt;
    Sound gemSound;

    int i = 0;
    float ratioBonus = 1;
    int bonusCoin = 0;

    static float ratioAt(float x);
    void UpdateBonusCoin();
    void NextLevel();

    void started() override;
    void frame() override;
    FIELDS(speed, startingPoint, points, gemPoints, uiGemTemplate, gemRoot, bonusIndify, nextBtn,
           bonusCoinTxt, gemSound, NextLevel)

private:
    Routine SpawnGemsIE();
    bool collected = false;
};

}  // namespace physics_drawing::line_rescue
