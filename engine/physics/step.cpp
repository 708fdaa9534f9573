// One step of the whole physics world.
#include "engine/physics/physics2d.h"
#include "engine/physics/physics3d.h"
#include "engine/world/world.h"

namespace {
PhaseHook step(Phase::physics, 0, [] {
    std::vector<ColliderTouch> now;
    physics2D().step(now);
    physics3D().step(now);
    touches::tell(now);
});
PhaseHook leave(Phase::sceneLeft, 0, [] {
    physics2D().restart();
    physics3D().restart();
});
}  // namespace
