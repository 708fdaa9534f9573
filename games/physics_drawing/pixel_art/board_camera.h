#pragma once
#include "engine/draw/camera.h"

namespace physics_drawing::pixel_art {

// On the camera that sees the board: one finger pulls it along, two fingers or the wheel make it larger.
class P_A_MainCamera : public Component {
public:
    static constexpr int startOrder = -1;  // whether it is pulled counts for painting in the same frame

    Ref<Object> eventHandler;  // what the finger must have come down on
    float nearest = 0.8f;
    bool isDragLocked = false;  // while the finger paints

    bool dragging() const { return pulling; }
    float farthest() const { return whole.size; }
    // At once, as the view to come back to, of a square board around the middle of the world.
    void showWhole(float size, Vec2 place, float boardSize);
    void glideBack() { glideTo(whole.size, whole.place); }
    bool isFree(Vec2 onScreen) const;  // no button lies there, nor the colours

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
    void glideTo(float size, Vec2 place);
    void glide();
    void comeBack();
    void show(Sight sight);
    Sight now() const;

    Sight whole, goal;
    float half = 0;  // of the board
    bool gliding = false, pulling = false, pressed = false;
    Vec2 pressedAt{0};
    float spread = 0;  // between two fingers
};

}  // namespace physics_drawing::pixel_art
