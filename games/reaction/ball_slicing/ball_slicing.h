#pragma once
// Ball slicing: balls of clay leap out of tins, and a finger cuts them.
#include "games/kit/kit_game.h"
#include "games/kit/quiz.h"
#include "games/reaction/ball_slicing/launchers.h"
#include "games/reaction/ball_slicing/pieces.h"

namespace reaction::ball_slicing {

enum BallSlicingGameModes { RegularGameMode, ChillGameMode };  // three lives and bombs, or ninety seconds

// Counts what is cut within a second; the third to ninth ball of one are worth more.
class BallSlicingBallDestroyCombo : public Component {
public:
    float comboAmountOfTime = 1;  // seconds
    Ref<Text> number;
    Sound combo;

    int CheckTimeAndRecordBall();  // the points that come on top
    void frame() override;
    FIELDS(comboAmountOfTime, number, combo)

private:
    void ActivateAndTweenComboText();
    int ballsDestroyedInTime = 0;
    float left = 0;  // of this second
    Timer shown;
};

class BallSlicingGameController : public KitGame {
public:
    static inline BallSlicingGameModes GameModes = RegularGameMode;  // chosen in the menu; outlasts restarts
    static inline Ref<BallSlicingGameController> GameControllerInstance;
    static inline float splatterQuadSpawnDistance = 55;  // from a cut ball to the wall

    Ref<BallSlicingLauncherController> launchers;
    Ref<BallSlicingBallDestroyCombo> combo;
    Ref<QuizLives> hearts;
    std::vector<Ref<Object>> ballMissedX;  // marks where a ball was lost
    float redXHeight = -17;
    Ref<Object> ninety, go;                                                 // what the start says
    float timeTextStartsFlashing = 10, timeBetweenTimerTextFlashes = 0.4f;  // seconds
    Color startColor, flashingColor;
    Sound missedSound;

    void ballCut();
    void ballMissed(Vec3 place);
    void TakeBallAndEndGame();  // a bomb was cut

    void created() override { GameControllerInstance = this; }
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, launchers, combo, hearts, ballMissedX, redXHeight, ninety, go, timeTextStartsFlashing,
              timeBetweenTimerTextFlashes, startColor, flashingColor, missedSound)

private:
    void GameOver();
    void showCountdown();

    int points = 0, BallsMissed = 0;
    float left = 0;     // seconds of a chill game
    float untilGo = 0;  // seconds before its clock runs
};

class BallSlicingMainMenu : public Component {
public:
    void FadeAndLoadSpecificLevel(int level);  // 0: without bombs, against the clock
    FIELDS(FadeAndLoadSpecificLevel)
};

}  // namespace reaction::ball_slicing
