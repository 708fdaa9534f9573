#pragma once
// The level chooser, the clock and the pages around the paper. Every level is played in a fresh scene.
#include "engine/media/sound.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/toggle.h"

namespace puzzle::grid_paper {

enum class GameStatus { Start, Playing, Pause, Complete };

// What outlasts the scene. Levels count from 0.
struct DLPGameUtil {
    static inline GameStatus gameStatus = GameStatus::Start;
    static inline int totalLevelCount = 0, currentLevel = 0;

    static int maxUnlockedLevel();
    static void unlock(int level);
};

class DLPLevelManager : public Component {
public:
    Ref<LevelGrid> levels;
    Signal<> onStart;

    void show();
    void BtnSelectLevel(int number);  // as it stands on its tile

    FIELDS(levels, onStart, BtnSelectLevel)
};

class DLPUIManager : public Component {
public:
    static inline bool IsRestart = false;  // the next scene plays the current level at once

    Ref<Text> LevelText, TimeText;
    Ref<Object> MainPanel, PlayPanel, WinPanel, FailPanel, pauseButton;
    Ref<Toggle> soundSwitch;
    Sound completeClip, winClip, failClip, hurryClip;

    void InitData(float totalTime);
    void LevelCompleted();

    void BtnRestartGame(bool isStart);
    void BtnNextGame();
    void BtnIsPause(bool isPause);
    void AudioControll(bool toggle);

    void frame() override;
    FIELDS(LevelText, TimeText, MainPanel, PlayPanel, WinPanel, FailPanel, pauseButton, soundSwitch,
           completeClip, winClip, failClip, hurryClip, BtnRestartGame, BtnNextGame, BtnIsPause, AudioControll)

private:
    void showTime();
    void LevelFailed();

    float _rainmaingTime = 0;
    Timer resuming;
};

}  // namespace puzzle::grid_paper
