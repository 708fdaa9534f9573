#pragma once
// All that lies over a level: buttons, numbers, and its last page. And the menu that leads there.
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/parts/stars.h"
#include "games/reaction/penguin_adventure/player.h"

namespace reaction::penguin_adventure {

class PA_MenuManager : public Component {
public:
    static inline std::string SetActiveScene;
    static inline Ref<PA_MenuManager> instance;

    Ref<Object> UI, Controller, LevelComplete, GamePause;
    Ref<Text> TextWorld;

    void Pause();  // and back
    void Restart();
    void MainMenu();
    void NextLevel();
    void ShowLevelComplete();

    void created() override;
    void started() override;
    FIELDS(UI, Controller, LevelComplete, GamePause, TextWorld, Pause, Restart, MainMenu, NextLevel)

private:
    Routine ShowMenu(float time, Ref<Object> menu);
    void leaveFor(const std::string& scene);
};

class PA_Menu_UI : public Component {
public:
    Ref<Text> bullets, stars;
    Ref<Object> tutorial;
    std::vector<Ref<Image>> hearts;  // the full ones, from the first
    float reduceHeartTime = 3;       // seconds

    void started() override;
    void frame() override;
    FIELDS(bullets, stars, tutorial, hearts, reduceHeartTime)

private:
    void showHearts();
    Timer hunger;
};

class PA_UI_Controller : public Component {
public:
    void JumpOn() { penguin().Jump(); }
    void JumpOff() { penguin().JumpOff(); }
    void Attack() { penguin().Attack(); }
    void SlideOn() { penguin().Slide(true); }
    void SlideOff() { penguin().Slide(false); }
    FIELDS(JumpOn, JumpOff, Attack, SlideOn, SlideOff)
};

class PA_Menu_Complete : public Component {
public:
    Ref<Object> Menu, Restart, Next;
    Ref<Stars> stars;
    Ref<Text> Score, Best;

    void created() override;
    void enabled() override;
    void frame() override;
    FIELDS(Menu, Restart, Next, stars, Score, Best)

private:
    float counted = 0;  // seconds
    bool finishCounting = false;
};

// On a page that tells of a loss, with a way on for who has been further before.
class PA_Menu_GameOver : public Component {
public:
    Ref<Object> Next;
    void enabled() override;
    FIELDS(Next)
};

// The menu: three worlds with their levels, of which each may be played.
class PA_Menu_HomeScreen : public Component {
public:
    static inline Ref<PA_Menu_HomeScreen> instance;
    Ref<Object> MainMenu, WorldChoose;
    Ref<Object> World1, World2, World3;  // pages with a LevelGrid

    void Play();
    void Menu();
    void ShowWorld1() { showWorld(1); }
    void ShowWorld2() { showWorld(2); }
    void ShowWorld3() { showWorld(3); }
    void LoadLevel(const std::string& nameScene);

    void created() override;
    FIELDS(MainMenu, WorldChoose, World1, World2, World3, Play, Menu, ShowWorld1, ShowWorld2, ShowWorld3,
           LoadLevel)

private:
    void showWorld(int world);
    void turnTo(const Ref<Object>& page);
};

}  // namespace reaction::penguin_adventure
