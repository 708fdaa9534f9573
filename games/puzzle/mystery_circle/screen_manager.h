#pragma once
// The pages around the board. A game that is over can go on once, and a restart happens on the board itself,
// so the settings and the end page are opened here and not by the shell.
#include "engine/ui/dropdown.h"
#include "engine/world/tween.h"

namespace puzzle::mystery_circle {

class MysteryCircle_GameController;

class MysteryCircle_ScreenManager : public Component {
public:
    Ref<Dropdown> SkinDro;
    Ref<Object> PanelSet, Inbox;  // the second grows and shrinks
    Ref<Object> PanelOver, newBestSign;
    Ref<Object> continueWays, finalWays;  // the buttons of the end page
    Ref<Text> txt_score, txt_history;

    void StartGame();
    void OpenPopup();
    void ClosePopup();
    void BtnReStart();
    void BtnHome();
    void GameOver(bool new_flag);
    void hideGameOver() { PanelOver->setOn(false); }

    void created() override;
    FIELDS(SkinDro, PanelSet, Inbox, PanelOver, newBestSign, continueWays, finalWays, txt_score, txt_history,
           StartGame, OpenPopup, ClosePopup, BtnReStart, BtnHome)

private:
    Ref<MysteryCircle_GameController> game_manager;
    Tween closing;
};

}  // namespace puzzle::mystery_circle
