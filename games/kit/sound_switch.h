#pragma once
// On the sound switch of a game with screens of its own: it shows whether the app is heard, and sets that.
//
//     - Settings: {use: ui/settings, change: {Panel/Sound/Toggle: {SoundSwitch: {}}}}
#include "engine/world/component.h"

class SoundSwitch : public Component {
public:
    void created() override;
    void enabled() override;
    FIELDS()
};
