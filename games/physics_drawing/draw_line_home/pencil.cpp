/*
 * Passes a tapped crayon on to the game manager and makes crayons, cursor and magnifier camera
 * answer the finger.
 */
#include "games/physics_drawing/draw_line_home/pencil.h"

#include "engine/world/tween.h"
#include "games/kit/in_world.h"

namespace physics_drawing::draw_line_home {
namespace {
constexpr float activeScale = 1.3f, scaleTime = 0.15f;
}

void DLGHPencil::OnPencilClick() { game->take(Ref(*this), true); }
void DLGHPencil::SetScaleToActive() { scaleTo(object(), activeScale, scaleTime).alone(); }
void DLGHPencil::SetScaleToDefault() { scaleTo(object(), 1, scaleTime).alone(); }

void DLGHCursor::ApplyTracingMode(const Gradient& colors) {
    pencil->color = colors.at(0);
    // Only the colour changes; the circle keeps its own transparency.
    drawModeClickCircle->color = colors.at(0).withAlpha(drawModeClickCircle->color.a);
}

void DLGHCursor::frame() { object().setPosition(pointerInWorld()); }

// Starts at the finger instead of gliding in from its old place.
void DLGHCursorZoomCamera::enabled() { object().setPosition(pointerInWorld()); }

void DLGHCursorZoomCamera::frame() {
    // At speed 10 and 60 frames a second it covers a sixth of what is left; the limit of 1 stops a
    // slow frame from overshooting.
    const Vec2 left = pointerInWorld() - flat(object().position());
    object().move(deep(left * std::min(speed * frameTime(), 1.0f)));
}

}  // namespace physics_drawing::draw_line_home
