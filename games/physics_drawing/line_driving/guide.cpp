#include "games/physics_drawing/line_driving/guide.h"

#include "engine/device/input.h"
#include "engine/world/time.h"
#include "games/kit/in_world.h"

namespace physics_drawing::line_driving {

namespace {
constexpr float patience = 0.3f;            // seconds without a finger
constexpr float near = 2.5f, ahead = 5.5f;  // units before the car
constexpr float underCar = 0.8f, steepest = 1.5f;
constexpr float behind = 1.5f;  // a gap, until the road may turn to the next
}  // namespace

void LD_Guide::frame() {
    handsOff = input.pointer.held ? 0 : handsOff + frameTime();
    if (!car || !car->UseMotor || handsOff < patience) return hand->hide();
    const Vec2 road = flat(car->object().position()) + Vec2(near, -underCar);
    const float rise = std::clamp(nextGap() - underCar - road.y, -steepest, steepest);
    std::vector<HintHand::Spot> way{pointOnScreen(road), pointOnScreen(road + Vec2(ahead - near, rise))};
    if (hand->object().on()) hand->aim(std::move(way));
    else hand->trace(std::move(way));
}

float LD_Guide::nextGap() const {
    const Vec3 place = car->object().position();
    for (size_t i = 0; i < rocks->obstacleUp.size(); i++) {
        const Vec3 gap = (rocks->obstacleUp[i]->position() + rocks->obstacleDown[i]->position()) / 2.0f;
        if (gap.x + behind > place.x + ahead) return gap.y;
    }
    return place.y;
}

}  // namespace physics_drawing::line_driving
