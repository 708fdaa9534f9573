#pragma once
// On a menu in a scene of its own: `OpenScene: {}`, and `onStart: Menu.OpenScene.open(CatRunGame)`.
#include <string>

#include "engine/world/component.h"

class OpenScene : public Component {
public:
    void open(std::string scene);
    FIELDS(open)
};
