#include "games/kit/pad_hint.h"

#include "core/tools/input_tool.h"
#include "games/kit/game_shell.h"
#include "games/kit/per_scene.h"

void PadHint::frame() {
    static PerScene<bool> found(false);  // by the child, also before a restart
    const bool byCross =
        InputTool::LeftArrow() || InputTool::RightArrow() || InputTool::UpArrow() || InputTool::DownArrow();
    const bool steers = stick->on() ? InputTool::LeftStick() != Vec2(0) : byCross;
    const bool plays = findOne<GameShell>()->running();
    found.here() |= steers;
    idle = steers || !plays ? 0 : idle + frameTime();
    look->setOn(plays && idle > (found.here() ? returnAfter : waitFirst));
}
