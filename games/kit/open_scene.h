#pragma once
// On a menu in a scene of its own, as in ui/menu: `onStart: Menu.OpenScene.open(CatRunGame)`.
#include <string>

#include "engine/world/component.h"

class OpenScene : public Component {
public:
    std::string soundKey;  // where the game keeps whether it is heard; its music plays here, too

    void open(std::string scene);
    void started() override;
    FIELDS(soundKey, open)
};
