#pragma once
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/ui/image.h"
#include "games/physics_drawing/draw_line_home/draw_line_home.h"

namespace physics_drawing::draw_line_home {

// A crayon at the edge of the map: a tap takes it.
class DLGHPencil : public Component {
public:
    Ref<DLGHGameManager> game;
    Gradient gradientColor;

    void OnPencilClick();
    void SetScaleToActive();
    void SetScaleToDefault();
    FIELDS(game, gradientColor, OnPencilClick)
};

// The crayon in the child's hand, shown while it is down.
class DLGHCursor : public Component {
public:
    Ref<Sprite> pencil, drawModeClickCircle;

    void ApplyTracingMode(const Gradient& colors);
    void enabled() override { frame(); }
    void frame() override;
    FIELDS(pencil, drawModeClickCircle)
};

// The camera of the magnifier glides after the finger, which hides what it draws.
class DLGHCursorZoomCamera : public Component {
public:
    float speed = 10;

    void enabled() override;
    void frame() override;
    FIELDS(speed)
};

}  // namespace physics_drawing::draw_line_home
