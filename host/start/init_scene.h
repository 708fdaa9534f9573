#pragma once
#include "core/state/game_static.h"
#include "engine/world/component.h"

// The start of the app, up to its first real scene.
class InitScene : public Component {
public:
    static constexpr float startupTime = 5.1f;  // of the start-up panel

    ::AppRunType AppRunType = ::AppRunType::Online;

    void created() override;
    void started() override { begin(); }
    FIELDS(AppRunType)

private:
    Routine begin();
};
