#pragma once
// For tests: a child who sees what comes, and steers towards what can be collected in the next frame, else
// out of the way of what stands there.
#include "engine/base/smoothing.h"
#include "engine/physics/search3d.h"
#include "games/jump/speed_box/obstacles.h"
#include "games/jump/speed_box/touches.h"
#include "games/jump/speed_box/tunnel.h"

namespace jump::speed_box {

// Places on the walls, as the way from the lower left corner, to the right as the box sees it.
class Walls {
public:
    explicit Walls(Vec2 clamp) : half(clamp.y) {}

    float length() const { return 8 * half; }
    float wayTo(Vec2 place) const {
        const float x = place.x, y = place.y;
        if (std::abs(x) > std::abs(y)) return x > 0 ? 3 * half + y : 7 * half - y;
        return y < 0 ? half + x : 5 * half - x;
    }
    Vec2 placeAt(float way) const {
        way = wrapped(way, length());
        if (way < 2 * half) return {way - half, -half};
        if (way < 4 * half) return {half, way - 3 * half};
        if (way < 6 * half) return {5 * half - way, half};
        return {-half, 7 * half - way};
    }
    float shortest(float from, float to) const {  // below 0 to the left
        const float way = wrapped(to - from, length());
        return way > length() / 2 ? way - length() : way;
    }

private:
    float half;
};

class TestPilot {
public:
    std::optional<Third> advice();  // none: stay there

private:
    static constexpr float near = 1;        // units from the goal
    static constexpr float flipWay = 5;     // what a flip costs, as a way along the walls: steering is easier
    static constexpr float behind = -2.5f;  // a frame so far past the box no longer counts
    static constexpr Vec3 room{3.6f, 3.6f, 4}, leastRoom{2.6f, 2.6f, 4};  // that the box needs
    static constexpr float lookEvery = 1;                                 // units along the walls

    static bool isFree(Vec2 place, float depth, bool ofAll);
    static Ref<SpeedBox_ObstacleRoot> next();

    Ref<SpeedBox_ObstacleRoot> target;
    std::optional<float> goal;  // along the walls
};

// Of all that stands there, or only of what hurts.
inline bool TestPilot::isFree(Vec2 place, float depth, bool ofAll) {
    return std::ranges::none_of(
        collidersInBox({place, depth}, ofAll ? room : leastRoom), [&](auto& collider) {
            return ofAll || collider->object().template get<SpeedBox_ObstacleCollision>();
        });
}

inline Ref<SpeedBox_ObstacleRoot> TestPilot::next() {
    const float box = SpeedBox_PlayerController::Instance().object().position().z;
    Ref<SpeedBox_ObstacleRoot> nearest;
    for (auto& root : findAll<SpeedBox_ObstacleRoot>()) {
        const float depth = root->object().position().z;
        if (depth - box > behind && (!nearest || depth < nearest->object().position().z)) nearest = root;
    }
    return nearest;
}

inline std::optional<Third> TestPilot::advice() {
    const auto& player = SpeedBox_PlayerController::Instance();
    const Vec3 box = player.object().position();
    const Walls walls(player.VerticalClamp);
    const float here = walls.wayTo(box);
    const bool standing = isVertical(SpeedBox_ChangerManager::Instance().CurrentSide().Side);
    const float flipped = walls.wayTo(standing ? Vec2(box.x, -box.y) : Vec2(-box.x, box.y));
    auto nearestFree = [&](float depth, bool ofAll) {
        std::optional<float> found;
        float least = walls.length();
        for (float way = 0; way < walls.length(); way += lookEvery) {
            const float cost = std::min(std::abs(walls.shortest(here, way)),
                                        flipWay + std::abs(walls.shortest(flipped, way)));
            if (cost < least && isFree(walls.placeAt(way), depth, ofAll)) found = way, least = cost;
        }
        return found;
    };
    if (Ref<SpeedBox_ObstacleRoot> now = next(); now != target) {
        target = now;
        goal.reset();
        if (!target) return {};
        const Ref<SpeedBox_Obstacle>& obstacle = target->ActiveObstacle();
        if (obstacle && obstacle->item()) {
            goal = walls.wayTo(obstacle->item()->position());
        } else if (const float depth = target->object().position().z; !isFree(box, depth, true)) {
            goal = nearestFree(depth, true);
            if (!goal) goal = nearestFree(depth, false);
        }
    }
    if (!goal) return {};
    const float way = walls.shortest(here, *goal);
    if (std::abs(way) < near) return {};
    if (flipWay + std::abs(walls.shortest(flipped, *goal)) < std::abs(way)) return Third::middle;
    return way < 0 ? Third::left : Third::right;
}

}  // namespace jump::speed_box
