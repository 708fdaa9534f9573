#pragma once
// Pop the bubble: lost socks float in soap bubbles. Each tap makes one smaller and splits it, until it pops;
// and each time one bounces, a bar of the floor breaks. Stars of all stages together open the next ones.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"
#include "games/shooting/bubble_shooter/controller.h"

namespace shooting::bubble_shooter {

struct PTBStage {
    std::string stageName;
    float sceneGravity = -7;
    std::string sceneName = "Level1";  // the best score's key begins with it
    int starsToUnlock = 0;
    Picture place;
    RECORD(stageName, sceneGravity, sceneName, starsToUnlock, place)
};

class PTBUICanvas : public KitGame {
public:
    std::vector<PTBStage> stages;
    int CurrentStage = 0;
    int ScoreForStar = 10, MaximumStars = 5;  // of each stage
    Ref<PTBGameController> GameController;
    Ref<Text> TextChooseHigh, TextChooseStart;
    Ref<Button> buttonStartGame;
    Ref<ProgressBar> ChooseStarBarFull;
    Ref<Image> sky;  // behind the chooser

    void ChangeStage(int changeValue);
    void StartGame();
    void UpdateScore(int points);
    void GameOver();

    void created() override;
    void begin(int stage) override;
    FIELDS_OF(KitGame, stages, CurrentStage, ScoreForStar, MaximumStars, GameController, TextChooseHigh,
              TextChooseStart, buttonStartGame, ChooseStarBarFull, sky, ChangeStage, StartGame)

private:
    int best(const PTBStage& stage) const;
    int stars(int points) const;
    int missingStars(const PTBStage& stage) const;
    void showStage();

    int score = 0, totalStars = 0;
};

}  // namespace shooting::bubble_shooter
