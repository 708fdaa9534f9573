#include "games/jump/line_up/obstacle.h"

#include "engine/world/time.h"

namespace jump::line_up {

void LineUpObstacle::StartMoving(float pace) {
    constexpr float middle = 1;
    speed = object().position().y > middle ? -pace : pace;
    moving = true;
}

void LineUpObstacle::frame() {
    if (moving) object().move({0, speed * frameTime(), 0});
}

}  // namespace jump::line_up
