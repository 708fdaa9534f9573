#pragma once
#include "engine/device/input.h"
#include "engine/draw/camera.h"

// On a flat camera: one finger or the mouse pulls the page along, two fingers, the wheel or buttons make it
// larger. Zoomed in, the view stays within what it showed at first.
class CameraHand : public Component {
public:
    float speed = 10, zoomSpeed = 5;  // how fast it follows
    Vec2 cameraScope{2, 5};           // smallest and largest size

    bool leftButton = true, rightButton = false;  // which of them pull; a finger is a left button
    bool pointerInArea = true;                    // where it listens

    void OnZoomInPress() { held = -1; }
    void OnZoomInPressRelease() { held = 0; }
    void OnZoomOutPress() { held = 1; }
    void OnZoomOutPressRelease() { held = 0; }
    void ResetZoom() { sizeGoal = firstSize; }
    bool dragging() const { return pulling; }

    void started() override;
    void disabled() override;
    void frame() override;
    void lateFrame() override;
    FIELDS(speed, zoomSpeed, cameraScope, leftButton, rightButton, pointerInArea, OnZoomInPress,
           OnZoomInPressRelease, OnZoomOutPress, OnZoomOutPressRelease, ResetZoom)

private:
    Vec2 fromMiddle(Vec2 screenPoint) const;  // in the world
    void zoom();
    void pull();

    float firstSize = 5, sizeGoal = 5;
    Vec2 goal{0};
    Vec2 pointer{0}, movement{0};  // as fromMiddle()
    float pace = 1;                // after a fling it follows more slowly
    float spread = 0;              // between two fingers
    float held = 0;                // a zoom button: -1 nearer, 1 farther
    bool pulling = false, pinched = false;
};
