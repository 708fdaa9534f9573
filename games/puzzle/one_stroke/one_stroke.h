#pragma once
// The child draws a figure in one stroke, over every line. There are two scenes: the choice of package and
// level, and one level in play.
#include "engine/ui/parts/level_grid.h"
#include "games/kit/kit_game.h"
#include "games/puzzle/one_stroke/hints.h"
#include "games/puzzle/one_stroke/progress.h"

namespace puzzle::one_stroke {

class OneLine_UIController : public Component {
public:
    Ref<Object> worldScene, packagesContent, packageTemplate;
    Ref<LevelGrid> levelScreen;
    Ref<Text> total, title, score;
    std::vector<Picture> emblems;  // one for each package
    Sound refusedClip;

    void EnableWorldScreen();
    void EnableStageScreen(int indexWorld);
    void LoadLevel(int levelSelected);

    void started() override { EnableWorldScreen(); }
    FIELDS(worldScene, packagesContent, packageTemplate, levelScreen, total, title, score, emblems,
           refusedClip, EnableWorldScreen, LoadLevel)

private:
    void showPackage(Object& card, int world);

    OneLine_PlayerData progress;
};

class OneLine_UIControllerForGame : public KitGame {
public:
    std::vector<std::string> Levels;  // a file for each package; only the one in play is read
    Ref<OneLine_PathReader> board;
    Ref<OneLine_TextManger> hints;
    Ref<Text> hintText, stageText, packageName;
    Sound completeClip;

    void begin(int) override;
    void frame() override;

    void revertConnection();
    void resetGame();
    void showHints();
    void LoadNextLevel();

    FIELDS_OF(KitGame, Levels, board, hints, hintText, stageText, packageName, completeClip, revertConnection,
              resetGame, showHints, LoadNextLevel)

private:
    void UpdateHint();
    void ShowWinUi();

    OneLine_PlayerData progress;
};

}  // namespace puzzle::one_stroke
