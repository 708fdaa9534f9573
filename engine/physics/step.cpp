// One step of the whole physics world.
#include "engine/physics/plane.h"
#include "engine/physics/space.h"
#include "engine/world/world.h"

namespace {
PhaseHook step(Phase::physics, 0, [] {
    std::vector<Touch> now;
    plane().step(now);
    space().step(now);
    touches::tell(now);
});
PhaseHook leave(Phase::sceneLeft, 0, [] {
    plane().restart();
    space().restart();
});
}  // namespace
