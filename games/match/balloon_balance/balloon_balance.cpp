#include "games/match/balloon_balance/balloon_balance.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"
#include "games/kit/in_world.h"

namespace match::balloon_balance {
namespace {
constexpr int openAtFirst = 3;
}  // namespace

void BalanceMasterMainMenuUI::started() {
    if (!LocalPrefs::HasKey(unlockKey)) LocalPrefs::SetInt(unlockKey, openAtFirst);
    const int open = LocalPrefs::GetInt(unlockKey);
    grid->show(grid->levels, [open](int level) { return LevelState{.open = level <= open}; });
    grid->showPage((open - 1) / grid->perPage);
}

void BalanceMasterMainMenuUI::BtnLevels(int level) {
    BalanceMasterGameControl::LevelNumber = level - 1;
    loadScene("BalanceMasterGame");
}

void BalanceMasterGameControl::started() {
    LevelNumber = std::clamp(std::exchange(levelAsked, {}).value_or(LevelNumber), 0, int(Levels->size()) - 1);
    levelPlayed = playing = LevelNumber;
    stage->lay((*Levels)[LevelNumber]);
    for (Ref<Text>& text : levelTexts) text->text = formatText("第 {0} 关", LevelNumber + 1);
}

void BalanceMasterGameControl::finish(State state) {
    if (m_GameState != State::playing) return;
    m_GameState = state;
    const bool won = state == State::won;
    if (won) keepBest(unlockKey, nextLevel() + 1);
    nextButton->setOn(won);
    againButton->setOn(!won);
    confetti->setOn(won);
    shell().wonSound = BalanceMasterSoundManager::instance->Win;
    shell().lostSound = BalanceMasterSoundManager::instance->Lose;
    end(0, won);
}

void BalanceMasterGameControl::Continue() {
    LevelNumber = nextLevel();
    LoadScene(false);
}

void BalanceMasterSoundManager::PlaySound(int i) {
    const Sound clips[] = {Win, Lose, Fall, Hang};
    if (i >= win && i <= hang) audioSound->playOnce(clips[i - win]);
}

}  // namespace match::balloon_balance
