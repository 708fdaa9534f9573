#include "games/literacy/crossword/crossword.h"

#include "core/state/local_prefs.h"
#include "engine/device/input.h"
#include "engine/ui/fill_list.h"
#include "games/kit/game_shell.h"
#include "games/kit/levels_in_order.h"
#include "games/kit/press_events.h"

namespace literacy::crossword {
namespace {
constexpr const char* unlockedKey = "VHConjunctionsMaxUnlockedLevel";
constexpr int letters = 26;
}  // namespace

void ConjunctionsGameManager::created() {
    fillList(*keys, key, letters, [this](Object& one, int i) {
        const char letter = char('a' + i);
        one.getBelow<Text>(true)->text = one.name = letter;
        // When the finger lands: by the time it leaves, the cell would have lost the focus.
        one.get<PressEvents>()->onDown.add(*this, [this, letter] { GridManager->type(letter); });
    });
}

void ConjunctionsGameManager::StartGame(Data<Levels> config, int levelIndex) {
    if (IsGameActive) return;
    Configuration = std::move(config);
    CurrentLevelIndex = levelIndex;
    shell().play();
}

void ConjunctionsGameManager::begin(int) {
    const ConjunctionsConfigurationData& level = Configuration->at(CurrentLevelIndex);
    IsGameActive = true;
    LevelText->text = level.CrosswordName;
    GridManager->BuildActiveLayouts(level);
}

void ConjunctionsGameManager::frame() {
    if (!running()) return;
    for (char typed : input.typed)
        if (std::isalpha(static_cast<unsigned char>(typed))) GridManager->type(char(std::tolower(typed)));
    if (input.key(Key::backspace).typed || input.key(Key::del).typed) GridManager->type('\0');
}

void ConjunctionsGameManager::SubmitCrossword() {
    if (!IsGameActive || round.running()) return;
    GridManager->LockCompleteLetters();
    if (!GridManager->IsCrosswordComplete()) {
        GridManager->ClearErrors();
        GridManager->AudioSource->play(findSound("voice/comfort-3"));
    } else if (AnimateCompletion) {
        round.add(celebrate());
    } else {
        ForceFinish();
    }
}

Routine ConjunctionsGameManager::celebrate() {
    for (int i = 0; i < GridManager->WordCount(); i++) {
        GridManager->AnimateWord(PerWordAnimationDuration, i, AnimationTileScale);
        playOnce(findSound("fx/combo-" + std::to_string(std::min(i + 1, 10))));
        co_await seconds(PerWordAnimationDelay);
    }
    ForceFinish();
}

void ConjunctionsGameManager::ForceFinish() {
    if (!std::exchange(IsGameActive, false)) return;
    OnMinigameFinished();
    Finish();
}

void ConjunctionsGameManager::OnMinigameFinished() {
    keepBest(unlockedKey, CurrentLevelIndex + 1);
    end(0, true);
}

void ConjunctionsGameManager::BtnNext() {
    CurrentLevelIndex = (CurrentLevelIndex + 1) % int(Configuration->size());
    ForceRestart();
}

// ---- The level screen

void ConjunctionsLevelManager::enabled() {
    get<LevelGrid>()->show(int(_crosswordConfigurations->size()),
                           levelsInOrder(LocalPrefs::GetInt(unlockedKey)));
}

void ConjunctionsLevelManager::BtnSelectLevel(int number) {
    findOne<ConjunctionsGameManager>()->StartGame(_crosswordConfigurations, number - 1);
}

}  // namespace literacy::crossword
