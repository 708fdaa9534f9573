/*
 * Declares the components behind the start page: one holds its panels and the steps from a chosen
 * difficulty to another level, the other ties ten toggles to the ten arena options in
 * SuperiorTrialPlayerMenuSettings.
 */
#pragma once
// The start page with its difficulties and options.
#include "engine/ui/toggle.h"
#include "games/shooting/superior_trial/superior_trial.h"

namespace shooting::superior_trial {

// As a startable it gets its StartGame call from SuperiorTrialPlayerScriptStart, once the copied
// level stands, and in the order in which startables lists it.
class SuperiorTrialPlayerUIManager : public Component, public SuperiorTrialPlayerIStartable {
public:
    Ref<Object> gamemodesPanel, chooseDifficultyPanel;
    Ref<SuperiorTrialPlayerLoadingManager> loadingManager;
    Ref<Object> LeftTopLevelGroup;  // a badge for each of the host's levels

    void StartGame() override;
    void LoadLevel(const std::string& levelName);
    void SetGamemodesPanelActive(bool active);
    void LoadDifficultyMenu();
    void BackFromDifficulty();
    void DifficultyButtonsActiveFalse();
    void ChangeDifficulty(const std::string& difficulty);
    void OnPlayButtOnClick();
    void chooseDifficulty(const std::string& difficulty);  // and on to the characters

    void created() override;
    FIELDS(gamemodesPanel, chooseDifficultyPanel, LeftTopLevelGroup, LoadLevel, SetGamemodesPanelActive,
           BackFromDifficulty, DifficultyButtonsActiveFalse, ChangeDifficulty, OnPlayButtOnClick,
           chooseDifficulty)

private:
    int _diff = 0;
};

// Ten switches for what may happen in the arena.
class SuperiorTrialPlayerGameModesPanel : public Component {
public:
    Ref<Toggle> noWalls, randomWalls, bouncyBullets, randomExplosions, volcano;
    Ref<Toggle> increasedDamage, healthRegen, cooldownReduction, tripleBullet, shield;

    void SaveStatus();

    void created() override;
    FIELDS(noWalls, randomWalls, bouncyBullets, randomExplosions, volcano, increasedDamage, healthRegen,
           cooldownReduction, tripleBullet, shield, SaveStatus)

private:
    // visit receives both the toggle and the option by reference, so the same walk can set a
    // toggle from its option or an option from its toggle.
    void eachOption(const std::function<void(Toggle& toggle, bool& option)>& visit);
};

}  // namespace shooting::superior_trial
