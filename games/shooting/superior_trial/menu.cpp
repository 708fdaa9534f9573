/*
 * Decides which level follows the menu, and carries the options between the toggles and the shared
 * settings. On creation the manager reads the difficulty it was given; StartGame then goes to the
 * tutorial, stays in the menu or goes straight to the duel. The play button leads to the
 * selection, by way of the difficulty panel if no fixed difficulty applies.
 */
#include "games/shooting/superior_trial/menu.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "games/kit/host_level.h"

namespace shooting::superior_trial {
namespace {
constexpr const char* playedKey = "SuperiorTrialHasPlayed";
constexpr const char* difficulties[] = {"Easy", "Medium", "Hard"};
constexpr float panelStays = 0.2f;
}  // namespace

void SuperiorTrialPlayerUIManager::created() {
    _diff = GameStatic::GameTrainDifficulty;
    // A number outside the group's children lights none of them.
    if (_diff >= 0 && _diff < LeftTopLevelGroup->childCount()) LeftTopLevelGroup->child(_diff).setOn(true);
}

// Whoever has never played is shown how.
void SuperiorTrialPlayerUIManager::StartGame() {
    loadingManager = findOne<SuperiorTrialPlayerLoadingManager>();
    if (!LocalPrefs::HasKey(playedKey)) {
        // Noted before loading, so the tutorial is forced only once, even if it is left early.
        LocalPrefs::SetInt(playedKey, 1);
        return LoadLevel(level::tutorial);
    }
    if (GameStatic::IsGameMain) return;
    // Taken out as it is read, so one request serves one start. A request of 5 plays as "Hard",
    // yet levelPlayed keeps the 5.
    if (auto asked = std::exchange(levelAsked, {})) {
        ChangeDifficulty(difficulties[std::clamp(*asked, 0, 2)]);
        levelPlayed = asked;
    }
    LoadLevel(level::duel);
}

void SuperiorTrialPlayerUIManager::LoadLevel(const std::string& levelName) {
    loadingManager->Load(levelName);
}

void SuperiorTrialPlayerUIManager::SetGamemodesPanelActive(bool active) { gamemodesPanel->setOn(active); }

void SuperiorTrialPlayerUIManager::LoadDifficultyMenu() {
    if (!chooseDifficultyPanel) return;
    chooseDifficultyPanel->setOn(true);
}

void SuperiorTrialPlayerUIManager::BackFromDifficulty() { after(panelStays, "DifficultyButtonsActiveFalse"); }

void SuperiorTrialPlayerUIManager::DifficultyButtonsActiveFalse() { chooseDifficultyPanel->setOn(false); }

void SuperiorTrialPlayerUIManager::ChangeDifficulty(const std::string& difficulty) {
    settings().difficulty = difficulty;
}

void SuperiorTrialPlayerUIManager::OnPlayButtOnClick() {
    if (_diff > 2) return LoadDifficultyMenu();
    // Negative means none was given and falls back to "Medium"; 0 to 2 pick from the list
    // directly.
    chooseDifficulty(difficulties[_diff < 0 ? 1 : _diff]);
}

void SuperiorTrialPlayerUIManager::chooseDifficulty(const std::string& difficulty) {
    ChangeDifficulty(difficulty);
    LoadLevel(level::selection);
}

// ---- Options

void SuperiorTrialPlayerGameModesPanel::eachOption(const std::function<void(Toggle&, bool&)>& visit) {
    SuperiorTrialPlayerMenuSettings& all = settings();
    visit(*noWalls, all.noWalls);
    visit(*randomWalls, all.randomWalls);
    visit(*bouncyBullets, all.bouncyBullets);
    visit(*randomExplosions, all.randomExplosions);
    visit(*volcano, all.volcano);
    visit(*increasedDamage, all.increasedDamage);
    visit(*healthRegen, all.healthRegen);
    visit(*cooldownReduction, all.cooldownReduction);
    visit(*tripleBullet, all.tripleBullet);
    visit(*shield, all.shield);
}

void SuperiorTrialPlayerGameModesPanel::created() {
    eachOption([](Toggle& toggle, bool& option) { toggle.setSilently(option); });
}

void SuperiorTrialPlayerGameModesPanel::SaveStatus() {
    eachOption([](Toggle& toggle, bool& option) { option = toggle.checked; });
}

}  // namespace shooting::superior_trial
