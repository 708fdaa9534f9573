#pragma once
#include "engine/draw/camera.h"

namespace physics_drawing::colouring_book {

// Beside a camera that draws within a rectangle of a canvas.
class CameraWindow : public Component {
public:
    Ref<Object> window;
    void started() override { lateFrame(); }
    void lateFrame() override;
    FIELDS(window)
};

}  // namespace physics_drawing::colouring_book
