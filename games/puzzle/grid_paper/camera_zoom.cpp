/*
 * Fits a camera to the grid, by its height for a perspective view and by its size for an
 * orthographic one. If a window is set, the picture is also confined to that part of the screen
 * late in the frame.
 */
#include "games/puzzle/grid_paper/camera_zoom.h"

#include "engine/device/window.h"
#include "engine/ui/layout.h"
#include "games/kit/on_screen.h"

namespace puzzle::grid_paper {

namespace {
constexpr float firstHeight = 3.6f, firstDepth = -0.5f;
constexpr float lowest = 4.5f;
constexpr float risePerPoint = 0.75f;
}  // namespace

// It stands one point to the left of the middle, which leaves room for the figure to copy.
void DLPCameraZoom::ZoomPerspectiveCamera(int width, int height, bool firstLevel) {
    const float x = float(width - 3) * 0.5f;
    if (firstLevel) return object().setPosition(Vec3(x, firstHeight, firstDepth));
    // On a square grid the height wins and gets the extra half: 5 by 5 counts as 5.5.
    const float longer = width > height ? float(width) : float(height) + 0.5f;
    const float y = longer * risePerPoint * std::atan(get<Camera>()->fieldOfView);
    object().setPosition(Vec3(x, std::max(y, lowest), object().position().z));
}

void DLPCameraZoom::ZoomOrthographicSizeCamera(int width, int height) {
    // A grid of 5 by 4 gives (5 + 2) / 2 - 0.25 = 3.25.
    get<Camera>()->size = float(std::max(width, height) + 2) * 0.5f - 0.25f;
}

void DLPCameraZoom::lateFrame() {
    if (!window) return;
    // The layout comes first, so that the area is not measured from an outdated one.
    layOutNow(window->root());
    const Bounds2D area = areaOnScreen(*window);
    get<Camera>()->part = Vec4(area.min / screenSize(), area.max / screenSize());
}

}  // namespace puzzle::grid_paper
