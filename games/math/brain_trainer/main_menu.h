#pragma once
#include "games/math/brain_trainer/sound_manager.h"

namespace math::brain_trainer {

class MAMainMenuManager : public Component {
public:
    Ref<Object> screen_mainMenu, screen_selectGameType;
    Ref<MASoundManager> soundManager;

    void callGameScreen() { turn(*screen_mainMenu, *screen_selectGameType); }
    void backToMainScreen() { turn(*screen_selectGameType, *screen_mainMenu); }
    FIELDS(screen_mainMenu, screen_selectGameType, soundManager, callGameScreen, backToMainScreen)

private:
    void turn(Object& from, Object& to) {
        from.setOn(false);
        to.setOn(true);
        soundManager->click();
    }
};

}  // namespace math::brain_trainer
