#pragma once
// What a finger has come down on in a 3D world, in this frame. Buttons and pages shield what lies behind
// them, and so does the nearest collider.
//
//     if (auto hit = tappedSolid()) choose(hit->object().get<Piece>());
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/physics/search3d.h"
#include "engine/ui/pointer_events.h"

inline std::optional<CastHit3D> tappedSolid() {
    if (!input.pointer.down || overUi(input.pointer.position)) return {};
    return castRay(mainCamera()->ray(input.pointer.position));
}
