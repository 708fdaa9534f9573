/*
 * Lets a child choose a stage and keeps the score while it is played. Stars come from the stored
 * best scores, are summed in created(), and decide which stages may start. StartGame() hands the
 * choice to the shell, begin() names the key for the best score and starts the controller, and
 * GameOver() stops it and ends with the score.
 */
#include "games/shooting/bubble_shooter/bubble_shooter.h"

#include "core/state/local_prefs.h"
#include "engine/base/log.h"
#include "games/kit/game_shell.h"

namespace shooting::bubble_shooter {

namespace {
constexpr const char* stageKey = "DotBubbleStage";
}  // namespace

// ---- The stages

int PTBUICanvas::best(const PTBStage& stage) const {
    return LocalPrefs::GetInt(stage.sceneName + "HighScore");
}
// Whole stars only: at 10 points a star, 25 points give 2, and from 50 on it stays at 5.
int PTBUICanvas::stars(int points) const { return std::clamp(points / ScoreForStar, 0, MaximumStars); }
int PTBUICanvas::missingStars(const PTBStage& stage) const {
    return std::max(stage.starsToUnlock - totalStars, 0);
}

void PTBUICanvas::created() {
    for (const PTBStage& stage : stages) totalStars += stars(best(stage));
    // A stored number may lie beyond the list, so it is held inside; there must be at least one
    // stage.
    CurrentStage = std::clamp(LocalPrefs::GetInt(stageKey, CurrentStage), 0, int(stages.size()) - 1);
    ChangeStage(0);
}

void PTBUICanvas::ChangeStage(int changeValue) {
    const int count = int(stages.size());
    // Adding count keeps a step back from 0 positive: with 20 stages, (0 - 1 + 20) % 20 is 19.
    CurrentStage = (CurrentStage + changeValue + count) % count;
    LocalPrefs::SetInt(stageKey, CurrentStage);
    showStage();
}

void PTBUICanvas::showStage() {
    const PTBStage& stage = stages[CurrentStage];
    const int missing = missingStars(stage);
    sky->picture = stage.place;
    ChooseStarBarFull->value = float(stars(best(stage))) / float(MaximumStars);
    TextChooseHigh->text = toText(best(stage));
    buttonStartGame->usable = missing == 0;
    TextChooseStart->text = missing > 0 ? formatText("需要{0}个星解锁", missing) : stage.stageName;
}

void PTBUICanvas::StartGame() {
    // Asked again here, so a locked stage doesn't start even if the button is not what called.
    if (missingStars(stages[CurrentStage]) == 0) shell().choose(CurrentStage);
}

// ---- Play

void PTBUICanvas::begin(int level) {
    if (!GameController) return logError("GameController is not assigned!");
    const PTBStage& stage = stages[std::clamp(level, 0, int(stages.size()) - 1)];
    // Must be the key that best() reads, or the stars would not follow the score.
    shell().bestKey = stage.sceneName + "HighScore";
    shell().place->picture = stage.place;
    showScore(0);
    GameController->StartGame(stage.sceneGravity);
}

void PTBUICanvas::UpdateScore(int points) {
    score += points;
    showScore(score);
}

void PTBUICanvas::GameOver() {
    GameController->GameOver();
    end(score);
}

}  // namespace shooting::bubble_shooter
