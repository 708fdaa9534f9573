/*
 * Colours the ground and strews pictures where no road runs. Roads and their ends become circles
 * in one list of taken spots; random places are then tried against it, and each picture that fits
 * joins the list. The level number chooses the ground and seeds the chance.
 */
#include "games/physics_drawing/draw_line_home/map.h"

#include "engine/base/random.h"
#include "games/kit/way.h"

namespace physics_drawing::draw_line_home {
namespace {
constexpr Bounds2D land{{-7, -4.8f}, {9.5f, 3.4f}};
constexpr int tries = 90, mostThings = 16;
constexpr float gap = 0.3f, roomAtEnds = 1.1f;

struct Spot {
    Vec2 place;
    float radius;
};
}  // namespace

void Countryside::lay(int number, const std::vector<std::vector<Vec2>>& roads, float roadWidth,
                      const Ref<Object>& to) {
    // With 4 grounds and 12 things there are 3 kinds each; number 6 gets ground 2 and pictures 6
    // to 8. There must be at least one thing for each ground.
    const int here = number % int(grounds.size()), kinds = int(things.size() / grounds.size());
    ground->color = grounds[size_t(here)];

    std::vector<Spot> taken;
    for (const auto& road : roads) {
        for (Vec2 point : evenly(road, 0.3f)) taken.push_back({point, roadWidth / 2});
        for (Vec2 end : {road.front(), road.back()}) taken.push_back({end, roomAtEnds});
    }
    Random chance{uint64_t(number)};
    int put = 0;
    for (int i = 0; i < tries && put < mostThings; i++) {
        // Big things go first, and later tries shrink towards 0.5 to fit the gaps left.
        const float radius = std::lerp(1.1f, 0.5f, float(i) / tries);
        const Vec2 place(chance.number(land.min.x, land.max.x), chance.number(land.min.y, land.max.y));
        if (std::ranges::any_of(taken, [&](const Spot& other) {
                return glm::distance(place, other.place) < radius + other.radius + gap;
            }))
            continue;
        taken.push_back({place, radius});
        const Ref<Sprite> one = copy(thing, to)->get<Sprite>();
        // Counts only what was put down, so the kinds take turns.
        one->picture = things[size_t(here * kinds + put++ % kinds)];
        one->size = Vec2(2 * radius);
        one->object().setPosition(place);
    }
}

}  // namespace physics_drawing::draw_line_home
