#pragma once
// The child fills in the letters that are missing from English words on a grid. Pictures and Chinese words
// are the clues.
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/literacy/crossword/grid_manager.h"

namespace literacy::crossword {

class ConjunctionsGameManager : public KitGame {
public:
    Ref<Text> LevelText;
    Ref<ConjunctionsGridManager> GridManager;
    Ref<Object> keys, key;  // the alphabet on the screen, and the template of one letter
    bool AnimateCompletion = false;
    float PerWordAnimationDuration = 0.5f, PerWordAnimationDelay = 0.25f, AnimationTileScale = 1.05f;
    Signal<> Finish;

    Data<Levels> Configuration;
    bool IsGameActive = false;
    static inline int CurrentLevelIndex = 0;

    void StartGame(Data<Levels> config, int levelIndex);
    void SubmitCrossword();
    void BtnNext();
    void ForceRestart() { LoadScene(false); }
    void ForceFinish();
    void ForceStop() { IsGameActive = false; }

    void created() override;
    void begin(int) override;
    void frame() override;
    FIELDS_OF(KitGame, LevelText, GridManager, keys, key, AnimateCompletion, PerWordAnimationDuration,
              PerWordAnimationDelay, AnimationTileScale, Finish, SubmitCrossword, BtnNext)

private:
    Routine celebrate();
    void OnMinigameFinished();
};

// On the level screen, beside its LevelGrid.
class ConjunctionsLevelManager : public Component {
public:
    Data<Levels> _crosswordConfigurations;

    void BtnSelectLevel(int number);  // from 1

    void enabled() override;
    FIELDS(_crosswordConfigurations, BtnSelectLevel)
};

}  // namespace literacy::crossword
