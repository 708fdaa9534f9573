#pragma once
// Speed box: a small box runs through an endless shaft, along all four of its walls.
#include "engine/draw/material.h"
#include "engine/media/sound.h"
#include "engine/ui/parts/page.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "games/jump/speed_box/singleton.h"
#include "games/kit/game_shell.h"

namespace jump::speed_box {

enum class SpeedBox_GameMode {
    Free,    // points come with time and with each frame that is passed
    PickUp,  // what is collected counts
};

struct SpeedBox_LevelInfo {
    std::string Name, SubName;
    int Speed = 1;
    int PointsNeeded = 0, ProgresiveNeeded = 0;  // more than that, collecting or in free play, ends it
    int ObstaclesLevel = 0;
    bool isNewLevel = false;  // in other colours
    Sound m_AudioClip;
    RECORD(Name, SubName, Speed, PointsNeeded, ProgresiveNeeded, ObstaclesLevel, isNewLevel, m_AudioClip)
};

class SpeedBox_GameManager : public SpeedBox_Singleton<SpeedBox_GameManager, KitGame> {
public:
    std::vector<SpeedBox_LevelInfo> Levels;
    float RateTimeScore = 0.25f;  // seconds between points for time
    Vec2 PerSecondPoints{3, 7};   // each time, from and to
    Sound pointSound, progresivePointSound, flipSound, crashSound;
    Ref<SoundSource> VoiceSource;
    std::vector<Material> LevelMats;  // of the walls
    float pictureLength = 20;         // of the walls' pictures, in units
    Ref<Text> LevelText, SubLevelText;
    Ref<Page> PanelPrepare;
    Ref<ProgressBar> toNextLevel;
    std::vector<Ref<Object>> signs;  // left, middle and right: each sinks while a finger is in its third

    SpeedBox_GameMode m_GameMode() const { return mode; }
    int GetLevelSpeed() const;
    int currentObstacleLevel() const { return obstacleLevel; }
    int CurrentLevel() const { return lastLevel + 1; }
    int score() const { return mode == SpeedBox_GameMode::Free ? progresiveScore : points; }

    void StartGame();  // the button of the prepare panel
    void collect();
    void flipped() { playOnce(flipSound); }
    void SetProgresivePoint(int points);
    void GameOver();

    void created() override;
    Task<> intro() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, Levels, RateTimeScore, PerSecondPoints, pointSound, progresivePointSound, flipSound,
              crashSound, VoiceSource, LevelMats, pictureLength, LevelText, SubLevelText, PanelPrepare,
              toNextLevel, signs, StartGame)

private:
    void addTimePoints();
    void addProgress(int points);
    bool passes(int SpeedBox_LevelInfo::*needed);
    void OnSpeedLevel();
    void ShowLevelText(float seconds);  // real ones, like its fading
    Routine hideIn(float seconds);
    void HideLevelText();
    void showProgress();
    void showTouches();

    SpeedBox_GameMode mode = SpeedBox_GameMode::PickUp;
    Vec3 startPlace{0};
    int points = 0;                // collected
    int progresiveScore = 0;       // of free play
    int lastLevel = 0;             // in Levels
    int CurrentCompleteLevel = 0;  // how often the colours have changed
    int obstacleLevel = 0;         // only grows
    Routine hiding;
};

}  // namespace jump::speed_box
