/*
 * Keeps a camera within its window on the canvas, as fractions of the screen: an edge at 480 of
 * 1920 pixels becomes 0.25.
 */
#include "games/physics_drawing/colouring_book/window.h"

#include "engine/device/window.h"
#include "games/kit/on_screen.h"

namespace physics_drawing::colouring_book {

void CameraWindow::lateFrame() {
    const Bounds2D area = areaOnScreen(*window);
    const Vec2 low = area.min / screenSize(), high = area.max / screenSize();
    get<Camera>()->part = {low.x, low.y, high.x, high.y};
}

}  // namespace physics_drawing::colouring_book
