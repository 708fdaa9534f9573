/*
 * Declares the loader that leads through one level and the dialog that ends it. The loader owns
 * the star count and hands it over once, through ShowStars.
 */
#pragma once
// The child slides and turns pieces of track until the ball can roll home, past the stars.
#include "engine/ui/parts/stars.h"
#include "engine/world/content.h"
#include "games/puzzle/ball_sliding/board.h"

namespace puzzle::ball_sliding {

class BS_LevelCompletedDialog : public Component {
public:
    Ref<Text> ScoreText, HistoryText;
    Ref<Stars> stars;
    // One for each star in turn, so at least as many as a level can give.
    std::vector<Sound> starSounds;
    float timeStep = 0.5f;

    void ShowStars(int count);
    FIELDS(ScoreText, HistoryText, stars, starSounds, timeStep)

private:
    Routine PlayStarEffect(int count);
};

class BS_LevelLoader : public Component {
public:
    Data<std::vector<LevelTemplate>> LevelTemplates;
    Ref<BS_Board> board;
    Ref<BS_Hint> hint;
    Ref<Text> LevelPackText, LevelText, starsText;
    Ref<Object> settings;
    Ref<BS_LevelCompletedDialog> dialog;
    Sound goalSound;

    void started() override;
    FIELDS(LevelTemplates, board, hint, LevelPackText, LevelText, starsText, settings, dialog, goalSound)

private:
    void LoadLevel();
    void FinishLevel();
    void ShowLevelCompletedDialog();

    // A copy of the chosen template, filled in started before LoadLevel reads it.
    LevelTemplate level;
    // Raised by the ball on its way, and read when it reaches the goal.
    int stars = 0;
};

}  // namespace puzzle::ball_sliding
