#pragma once
#include "engine/draw/camera.h"

namespace puzzle::grid_paper {

// Fits its camera to a grid of so many points.
class DLPCameraZoom : public Component {
public:
    Ref<Object> window;  // on a canvas: the camera draws there, and not on the whole screen

    void ZoomPerspectiveCamera(int width, int height, bool firstLevel);
    void ZoomOrthographicSizeCamera(int width, int height);

    void lateFrame() override;
    FIELDS(window)
};

}  // namespace puzzle::grid_paper
