#pragma once
// Slingshot birds: the child shoots birds from a sling at alarm clocks, until all are hushed.
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/parts/stars.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/slingshot_birds/manager.h"

namespace physics_drawing::slingshot_birds {

class SlingfowlUICanvas : public KitGame {
public:
    static inline Ref<SlingfowlUICanvas> instance;

    Data<std::vector<LevelConfig>> Levels;
    std::vector<Ref<Text>> StarTexts;  // of the difficulties
    Ref<LevelGrid> Content;            // the levels of one
    Ref<SlingfowlGameManager> manager;
    Ref<Text> levelText;
    Ref<Stars> OverStars;
    std::vector<Ref<Object>> winButtons;
    Ref<Object> againBtn;
    Ref<Image> overClock;     // on the last page
    Picture awake;            // once it is lost
    Ref<Object> quiet, calm;  // shown once the last clock is hushed
    Sound allQuiet;

    std::string CurrentSceneLevel;  // the name of the one in play
    int _score = 0;

    void ButtonModelLevel(int index);
    void Selected(int level);  // of the list, from 1
    void NetLevel();
    void AddScore(int points);
    void hushed();  // one more clock
    void GameOver(bool isWin);

    void created() override;
    void started() override;
    void begin(int) override;
    FIELDS_OF(KitGame, Levels, StarTexts, Content, manager, levelText, OverStars, winButtons, againBtn,
              overClock, awake, quiet, calm, allQuiet, ButtonModelLevel, Selected, NetLevel)

private:
    const LevelConfig& config(int mode) const { return (*Levels)[mode]; }
    int starsOf(int mode, int level) const;
    int levelsIn(int mode) const { return int(config(mode).ModeLevels.size()); }
};

}  // namespace physics_drawing::slingshot_birds
