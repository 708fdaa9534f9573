#pragma once
// Bottle tap: a tap opens a shaken bottle, and its cap flies off to fetch stars.
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/physics_drawing/bottle_tap/stage.h"

namespace physics_drawing::bottle_tap {

// Any level may be chosen; the large button goes on after the last one won.
class BTSelectUI : public Component {
public:
    Ref<LevelGrid> content;

    void StartGameButton();
    void PlayLevelGame(int level);

    void started() override;
    FIELDS(content, StartGameButton, PlayLevelGame)
};

class BTGameManager : public KitGame {
public:
    static inline Ref<BTGameManager> instance;

    Data<std::vector<Level>> levels;
    Ref<Stage> LevelManager;
    std::vector<Ref<Text>> TextTitle;
    Ref<Object> ButtonNext, ButtonRetry1, ButtonRetry;  // two after a win, one after a loss
    Ref<Object> fader;                                  // foam that rises over a level that is won
    std::vector<Ref<Image>> faces;                      // on the last page
    Picture shaken;                                     // once it is lost

    int levelNo = 1;
    int starsCollect = 0, bottleCapsDestroied = 0;

    void starTaken();
    void bottleOpened();
    void NextLevel();
    void Retry();

    void created() override;
    void begin(int) override;
    FIELDS_OF(KitGame, levels, LevelManager, TextTitle, ButtonNext, ButtonRetry1, ButtonRetry, fader, faces,
              shaken, NextLevel, Retry)

private:
    const Level& level() const { return (*levels)[levelNo - 1]; }
    void GameWin();
    void GameFaill();
    void showResult(bool won);
};

}  // namespace physics_drawing::bottle_tap
