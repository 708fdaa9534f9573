#pragma once
#include "engine/world/object.h"

namespace puzzle::hidden_bombs {

constexpr const char* levelKey = "GreateThiefLevel";  // one for all three themes

// What the buttons of the menu and game scenes do.
class GreateThiefUIManager : public Component {
public:
    Ref<Object> SelectPanel;
    bool isPaused = false;

    void OnStartGame();
    void OnClickToLevel(int level);  // 0 to 2: that level; 3: the menu; any other: the stored level again
    void OnClickSetOrContinute() { isPaused = !isPaused; }
    void OnClickAudioManager();

    void started() override;
    FIELDS(SelectPanel, OnStartGame, OnClickToLevel, OnClickSetOrContinute, OnClickAudioManager)

private:
    int _diff = 0;
};

}  // namespace puzzle::hidden_bombs
