#pragma once
// Splash, home and play. They share one scene: each makes the next from its template, and goes.
#include "engine/ui/image.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/slider.h"
#include "engine/world/routine.h"

namespace sorting::car_parking {

class CarParkingFlashScene : public Component {
public:
    Ref<Object> Play;  // the home screen
    float delay = 1;
    Ref<ProgressBar> slider;
    Ref<Text> progressText;

    void started() override;
    FIELDS(Play, delay, slider, progressText)

private:
    Routine load();
    void show(float part);
};

class CarParkingHomeMenu : public Component {
public:
    Ref<OpacityGroup> UI, LevelUI;
    Ref<Object> Loding;
    Ref<Object> playing;  // the gameplay screen

    void ShowLevelUI();
    void BackToLogin();
    void LoadLevel(int levelNumber);
    void TurnSound();

    std::vector<Ref<Image>> soundImages;
    Picture imageOn, imageOff;

    void created() override;
    void started() override;
    FIELDS(UI, LevelUI, Loding, playing, soundImages, imageOn, imageOff, ShowLevelUI, BackToLogin, LoadLevel,
           TurnSound)
};

// The two numbers of a result panel.
class CarParingVOrFText : public Component {
public:
    Ref<Text> text, historyText;

    void Init(int score, int best);
    FIELDS(text, historyText)
};

class CarParkingMenuManager : public Component {
public:
    static inline Ref<CarParkingMenuManager> Instance;

    Ref<Object> Startmenu, GUI, Setting;
    Ref<Object> Loading;            // the home screen
    Ref<OpacityGroup> Gamesuccess;  // the pause panel
    Ref<OpacityGroup> Victory, Fail;
    std::vector<Ref<Image>> soundImages;
    Picture imageOn, imageOff;
    Ref<Text> levelTxt;

    void ShowStartButton() { Startmenu->setOn(true); }
    void StartMoving();
    void EnterSetting();  // pauses, or goes on
    void TurnSound();
    void TurnGUI(bool turnOn) { GUI->setOn(turnOn); }
    void RestartGame();
    void HomeScene();
    void NextLevel();
    void ResetGame();  // forgets all levels and scores
    void GameSuccess();
    void GameOver();

    void created() override;
    FIELDS(Startmenu, GUI, Setting, Loading, Gamesuccess, Victory, Fail, soundImages, imageOn, imageOff,
           levelTxt, StartMoving, EnterSetting, TurnSound, TurnGUI, RestartGame, HomeScene, NextLevel,
           ResetGame)

private:
    void showResult(OpacityGroup& panel);
    void leaveFor(Ref<Object> screen);
};

}  // namespace sorting::car_parking
