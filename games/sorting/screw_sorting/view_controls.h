#pragma once
// On the toy: one finger turns it, two make it larger.
#include "engine/world/component.h"

namespace sorting::screw_sorting {

class CSKRotateObject : public Component {
public:
    float rotationSpeed = 1;  // degrees for ten pixels

    void Rotate();
    void frame() override;
    FIELDS(rotationSpeed)
};

class CSKPinchZoom : public Component {
public:
    float zoomSpeed = 0.01f;  // for each pixel
    float minScale = 1, maxScale = 1.28f;
    bool isZooming = false;

    void ScaleObject(float scaleFactor);
    void frame() override;
    FIELDS(zoomSpeed, minScale, maxScale)

private:
    float lastSpread = 0;
};

}  // namespace sorting::screw_sorting
