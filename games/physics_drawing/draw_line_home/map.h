#pragma once
#include "engine/draw/sprite.h"

namespace physics_drawing::draw_line_home {

// The countryside around the roads: each level lies in another one than its neighbours.
class Countryside : public Component {
public:
    Ref<Sprite> ground;
    std::vector<Color> grounds;
    std::vector<Picture> things;  // as many for each ground
    Ref<Object> thing;

    // Wherever no road runs.
    void lay(int number, const std::vector<std::vector<Vec2>>& roads, float roadWidth, const Ref<Object>& to);
    FIELDS(ground, grounds, things, thing)
};

}  // namespace physics_drawing::draw_line_home
