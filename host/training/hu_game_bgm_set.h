#pragma once
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/toggle.h"

// Music during a game, and the panel where the child chooses it.
class HUGameBgmSet : public Component {
public:
    Ref<Dropdown> DropdownBgm;  // 0: any
    Ref<SoundSource> GameBgmSource;
    Ref<Object> BgmSet;
    Ref<Toggle> ToggleMusic;

    void PlayGameBgm();
    void PauseGameBgm();
    void OpenGameBgmSetPanel();
    void ButtonClosePanel();
    void ToggleMusicSet();  // all sound of the app
    void LoadBgmCilp(int index);
    FIELDS(DropdownBgm, GameBgmSource, BgmSet, ToggleMusic, ButtonClosePanel, ToggleMusicSet)

private:
    Routine load(int index);
    Routine loading;
};

// A button of a game that opens the panel; hidden where there is no music.
class HUGameMusic : public Component {
public:
    Ref<Toggle> gameSound;  // the game's own switch

    void started() override;
    FIELDS(gameSound)
};
