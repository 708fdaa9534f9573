#pragma once
// On the sound switch of a game with screens of its own: it shows whether the app is heard, and sets that.
//
//     - Settings: {use: ui/settings, change: {Panel/Sound/Toggle: {SoundSwitch: {}}}}
#include <string>

#include "engine/world/component.h"

class SoundSwitch : public Component {
public:
    std::string key;  // under which the choice is stored; none: it lasts until the app closes
    void created() override;
    void enabled() override;
    FIELDS(key)
};
