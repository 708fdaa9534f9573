#pragma once
// The field of the simultaneous-vision games that are played in the world, before simultaneous/camera.
#include "engine/world/component.h"

namespace vision {

Vec2 viewCorner();  // the top right one, in the world

// A point at least `margin` inside the view with no collider within `radius`. On a crowded field: the
// roomiest one that was tried.
Vec2 freeSpot(float margin = 1, float radius = 1);

// 1 while the finger drags to the right and -1 to the left, however far; the keys and the stick add to that.
float steering();

// On simultaneous/walls: keeps its children Top, Bottom, Right and Left on the edges of the view.
class ViewWalls : public Component {
public:
    void fit();

    void started() override { fit(); }
    void frame() override { fit(); }
    FIELDS()

private:
    Vec2 fitted{0};
};

}  // namespace vision
