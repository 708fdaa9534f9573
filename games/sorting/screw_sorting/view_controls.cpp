#include "games/sorting/screw_sorting/view_controls.h"

#include "engine/device/input.h"
#include "engine/draw/camera.h"

namespace sorting::screw_sorting {
namespace {
constexpr float axisPerPixel = 0.1f;
}

void CSKRotateObject::frame() {
    if (input.pointer.held) Rotate();
}

void CSKRotateObject::Rotate() {
    const Vec2 angle = input.pointer.movement * axisPerPixel * rotationSpeed;
    if (angle == Vec2(0)) return;
    object().rotateAround(object().position(), {0, 1, 0}, -angle.x);
    object().rotateAround(object().position(), mainCamera()->object().right(), angle.y);
}

void CSKPinchZoom::frame() {
    const std::vector<Finger> fingers = input.held();
    if (fingers.size() != 2) {
        isZooming = false;
        return;
    }
    const float spread = glm::distance(fingers[0].position, fingers[1].position);
    if (isZooming) ScaleObject((spread - lastSpread) * zoomSpeed);
    isZooming = true;
    lastSpread = spread;
}

void CSKPinchZoom::ScaleObject(float scaleFactor) {
    object().setLocalScale(glm::clamp(object().localScale() + scaleFactor, minScale, maxScale));
}

}  // namespace sorting::screw_sorting
