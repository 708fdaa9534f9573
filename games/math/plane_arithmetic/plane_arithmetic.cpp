/*
 * Joins the level page, the quiz clock and the game manager. A chosen level reaches begin, which
 * starts the clock and hands the level's configuration to the manager. The manager's Finish stores
 * progress and its Finished ends the quiz as won. The level page reads the stored level again when
 * it is enabled.
 */
#include "games/math/plane_arithmetic/plane_arithmetic.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/levels_in_order.h"

namespace math::plane_arithmetic {
namespace {
constexpr const char* progressKey = "AirArithmetistLevel";  // the highest level that was won
// Must ascend, and _levelConfigs needs an entry for each band: level 11 fails 11 <= 10, passes 11
// <= 20 and gets entry 1.
constexpr int lastLevelOfBand[] = {10, 20, 30, 40, 60, 80, 100};
}  // namespace

// ---- Levels

void AirLevelManager::enabled() { grid->show(_totalCount, levelsInOrder(LocalPrefs::GetInt(progressKey))); }

// Whoever goes on after the last level begins with the easiest sums again.
const AirConfiguration& AirLevelManager::GetConfiguration(int levelIndex) const {
    for (size_t band = 0; band < std::size(lastLevelOfBand); band++)
        if (levelIndex <= lastLevelOfBand[band]) return _levelConfigs->at(band);
    return _levelConfigs->at(0);
}

void AirLevelManager::OnMinigameFinished(int levelIndex) {
    // Winning an earlier level again must not lower progress: level 5 with 99 stored leaves 99.
    if (LocalPrefs::GetInt(progressKey) < levelIndex) LocalPrefs::SetInt(progressKey, levelIndex);
}

// ---- A game

void AirGameUI::created() {
    _gameManager->Finish.add(*this, [this] { _levelManager->OnMinigameFinished(LevelIndex); });
    _gameManager->Finished.add(*this, [this] { end(0, true); });
}

void AirGameUI::begin(int level) {
    LevelIndex = level;
    startQuiz(_totalTime);
    shell().score->text = formatText("第{0}关", level);
    _gameManager->StartGame(_levelManager->GetConfiguration(level));
}

void AirGameUI::ended(bool won) {
    nextButton->setOn(won);
    smallAgainButton->setOn(won);
    againButton->setOn(!won);
    shell().overBest->text = shell().score->text;
}

void AirGameUI::NextLevel() { shell().choose(LevelIndex + 1); }

}  // namespace math::plane_arithmetic
