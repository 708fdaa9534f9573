#pragma once
#include "engine/draw/camera.h"

namespace physics_drawing::pixel_art {

// On the camera that sees the board: one finger pulls it along, two fingers, the wheel and buttons make it
// larger.
class P_A_MainCamera : public Component {
public:
    static constexpr int startOrder = -1;  // whether it is pulled counts for painting in the same frame

    Ref<Object> eventHandler;  // what the finger must have come down on
    float nearest = 0.8f;
    bool isDragLocked = false;  // while the finger paints

    bool dragging() const { return pulling; }
    float farthest() const { return whole.size; }
    void showWhole(float size, Vec2 place);  // at once, as the view to come back to
    void glideTo(float size, Vec2 place);
    void glideBack() { glideTo(whole.size, whole.place); }
    bool touched(const Ref<Object>& what) const;  // on top, where the pointer is
    bool isGliding() const { return gliding; }

    void frame() override;
    void disabled() override { pulling = gliding = false; }
    FIELDS(eventHandler)

private:
    struct Sight {
        float size = 1;
        Vec2 place{0};
    };
    void zoomBy(float step, Vec2 about);
    void pinch();
    void pull();
    void glide();
    void show(Sight sight);
    Sight now() const;

    Sight whole, goal;
    bool gliding = false, pulling = false, pressed = false;
    Vec2 pressedAt{0};
    float spread = 0;  // between two fingers
};

}  // namespace physics_drawing::pixel_art
