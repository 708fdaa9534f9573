/*
 * Shows the settings and the end page, and hands their buttons on to the game controller. The
 * panels grow and shrink in unscaled time, so a change of the game's time scale does not hold them
 * up.
 */
#include "games/puzzle/mystery_circle/screen_manager.h"

#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/pops.h"
#include "games/kit/stored_choice.h"
#include "games/puzzle/mystery_circle/mystery_circle.h"
#include "games/puzzle/mystery_circle/sound_manager.h"

namespace puzzle::mystery_circle {

namespace {
constexpr float growSeconds = 0.3f, shrinkSeconds = 0.25f;
constexpr int popupSound = 1;

void grow(Object& panel) { growIn(panel, 0, growSeconds).unscaled(); }
}  // namespace

void MysteryCircle_ScreenManager::created() {
    game_manager = get<MysteryCircle_GameController>();
    SkinDro->setOptions(namesOf(*game_manager->well->Skins));
}

void MysteryCircle_ScreenManager::StartGame() { game_manager->shell().play(); }

void MysteryCircle_ScreenManager::OpenPopup() {
    MysteryCircle_SoundManager::Instance()->SystemSound(popupSound);
    // A closing still under way would switch the panel off after it had been opened again.
    closing.end();
    game_manager->shell().openSettings();
    grow(*Inbox);
}

void MysteryCircle_ScreenManager::ClosePopup() {
    // A second tap during the shrinking is ignored, so the sound is not repeated.
    if (!PanelSet->on() || closing.running()) return;
    play(Cue::popupCloses);
    closing = scaleTo(*Inbox, 0, shrinkSeconds).ease(Ease::InBack).unscaled().alone().then(*this, [this] {
        PanelSet->setOn(false);
    });
}

void MysteryCircle_ScreenManager::BtnReStart() {
    ClosePopup();
    // Does not wait for the panel, which shrinks while the restart begins.
    game_manager->ReStart();
}

void MysteryCircle_ScreenManager::BtnHome() { game_manager->LoadScene(true); }

void MysteryCircle_ScreenManager::GameOver(bool new_flag) {
    const ScoreBoard& score = *game_manager->well->score;
    reportScore(score.CurrentScore);
    txt_score->text = formatText("{0}", score.CurrentScore);
    txt_history->text = formatText("历史最佳：{0}", score.BestScore);
    newBestSign->setOn(new_flag);
    // The flag chooses the buttons, so the controller has to clear it before it shows the final
    // page.
    continueWays->setOn(game_manager->IsContinue);
    finalWays->setOn(!game_manager->IsContinue);
    PanelOver->setOn(true);
    grow(*PanelOver);
    play(new_flag ? Cue::newBest : Cue::gameOver);
}

}  // namespace puzzle::mystery_circle
