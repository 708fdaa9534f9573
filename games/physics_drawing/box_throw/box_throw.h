#pragma once
// Box throw: the child pulls a ball back and lets go, so that it lands in the open box.
#include "engine/draw/model.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/box_throw/launcher.h"
#include "games/physics_drawing/box_throw/stage.h"

namespace physics_drawing::box_throw {

enum class TBGameState { NotStarted, PlayState, CompletedState, GameOver };

// Lasts for as long as the app runs.
struct TBGameManager {
    TBGameState CurrentGameState = TBGameState::NotStarted;
    int CurrentLevel = 0;  // from 0

    static TBGameManager& instance() {
        static TBGameManager one;
        return one;
    }
};

// The wallpaper changes every ten levels, and with it what stands about.
class TBThemeController : public Component {
public:
    static inline Ref<TBThemeController> InstanceTheme;

    Ref<Model> BGRenderer;
    Picture TBlue, TGreen, TPink, TPurple, TYellow, TBlack;
    std::vector<Ref<Object>> rooms;

    void setTheme(int LevelNo);  // from 1
    void cheer(bool glad);       // whoever lives there

    void created() override { InstanceTheme = *this; }
    FIELDS(BGRenderer, TBlue, TGreen, TPink, TPurple, TYellow, TBlack, rooms)
};

// The page with all levels.
class TBScrollViewController : public Component {
public:
    static inline bool islevelOpen = false;

    void onLevelOpen();
    void onLevelClose();
    void OnLevelBtnClick(int level);

    void enabled() override;
    void disabled() override { islevelOpen = false; }
    FIELDS(onLevelOpen, onLevelClose, OnLevelBtnClick)
};

class TBGameController : public KitGame {
public:
    static inline Ref<TBGameController> GControlManager;

    Data<std::vector<Level>> levels;
    Ref<Stage> stage;
    Ref<TBObjectThrowScript> launcher;
    Ref<Object> waitingBall;  // where one is best set down
    Ref<Object> welcome;      // behind the start page
    Ref<Text> levelText;
    Ref<Object> before, next;  // buttons
    Sound hits, misses;
    float nextAfter = 2.6f;  // seconds from a hit to the next level

    bool aims() const;
    bool flies() const { return flownFor >= 0; }
    int reached() const;
    const Level& level() const;

    Routine SetUpGame(float waitTime);
    void SetUpLevel();
    void OnLevelCompletion();
    void onNextLevel();
    void onPreviousLevel();
    void onNextClick();

    void created() override;
    void begin(int) override;
    void frame() override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(KitGame, levels, stage, launcher, waitingBall, welcome, levelText, before, next, hits, misses,
              nextAfter, SetUpLevel, onNextLevel, onPreviousLevel, onNextClick)

private:
    void reach(int level);
    void watchBall();

    Round ofLevel;
    float flownFor = -1;  // seconds since the throw; below 0: none is on its way
    float slowFor = 0;    // so long it has hardly moved
};

}  // namespace physics_drawing::box_throw
