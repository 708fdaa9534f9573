#pragma once
// Colour chain: a finger strings neighbours of one colour together, and a longer chain brings far more
// points.
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"
#include "games/match/colour_chain/game_grid.h"

namespace match::colour_chain {

// The ways between start page and play, and the two numbers that roll.
class GameGridUICanvas : public Component {
public:
    Ref<Text> TextGameScore, TextGameAddScore;

    void LoadMainScene() { loadScene("ColorChain"); }
    void LoadGameScene() { loadScene("ColorChainGame"); }
    void OnSelectionChanged(int length);
    void OnScoreChanged(int oldScore, int newScore);
    void ResetPreview();

    FIELDS(TextGameScore, TextGameAddScore, LoadMainScene, LoadGameScene)

private:
    Tween previewRoll, scoreRoll;
    float current = 0;  // what the preview shows
};

// Turn after turn, until the moves are used up.
class GameGridManager : public KitGame {
public:
    Ref<GameGrid> grid;
    Ref<GameGridUICanvas> canvas;
    Ref<Text> counterText;
    int movesAvailable = 20;
    int Score = 0;

    void begin(int level) override;
    FIELDS_OF(KitGame, grid, canvas, counterText, movesAvailable)

private:
    Routine RunGame();
    void OnElementsDespawned(int count);
};

}  // namespace match::colour_chain
