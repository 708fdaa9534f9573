/*
 * Measures the view and uses it to find room for new things and to keep the walls on its edges.
 * Both uses mirror the top right corner through the origin, so the camera has to look at the
 * origin.
 */
#include "games/vision/simultaneous/play_field.h"

#include "engine/base/random.h"
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/physics/search.h"
#include "games/kit/random_place.h"

namespace vision {

namespace {
constexpr int mostDraws = 60;
constexpr float wallThickness = 0.1f;
}  // namespace

Vec2 viewCorner() { return flat(mainCamera()->fromPart({1, 1, mainCamera()->near})); }

Vec2 freeSpot(float margin, float radius) {
    const Vec2 reach = viewCorner() - margin;
    Vec2 best{0};
    // Below any real room, so the first crowded spot is kept even with a room of 0.
    float mostRoom = -1;
    for (int draw = 0; draw < mostDraws; draw++) {
        const Vec2 spot = randomWithin(reach);
        const auto inTheWay = collidersInCircle(spot, radius);
        if (inTheWay.empty()) return spot;
        // The room is the distance to the nearest collider, and the roomiest spot wins when all 60
        // draws are crowded.
        float room = radius;
        for (auto& collider : inTheWay)
            room = std::min(room, glm::distance(spot, collider->closestPoint(spot)));
        if (room > mostRoom) {
            mostRoom = room;
            best = spot;
        }
    }
    return best;
}

float steering() { return (input.pointer.held ? glm::sign(input.pointer.movement.x) : 0) + input.stick().x; }

void ViewWalls::fit() {
    const Vec2 corner = viewCorner();
    // Runs each frame but touches the walls only when the view has changed; fitted starts at 0, so
    // the first call places them.
    if (std::exchange(fitted, corner) == corner) return;
    auto put = [this](const char* name, Vec2 place, Vec2 size) {
        Ref<Object> wall = object().find(name);
        wall->setPosition(place);
        wall->get<BoxCollider>()->size = size;
    };
    // The walls are centred on the edges, so 0.05 of their thickness reaches into the view.
    const Vec2 lying{2 * corner.x, wallThickness}, upright{wallThickness, 2 * corner.y};
    put("Top", {0, corner.y}, lying);
    put("Bottom", {0, -corner.y}, lying);
    put("Right", {corner.x, 0}, upright);
    put("Left", {-corner.x, 0}, upright);
}

}  // namespace vision
