#include "games/match/ball_chain/path.h"

#include "games/kit/way.h"

namespace match::ball_chain {
namespace {
constexpr float fineStep = 0.002f;

std::vector<Vec2> woundInward(const std::vector<Vec2>& outline, const Course& course) {
    const std::vector<Vec2> ring = evenly(outline, ballSize / 8);
    const size_t perTurn = ring.size() - 1;
    std::vector<Vec2> way;
    for (size_t i = 0; float(i) < course.turns * float(perTurn); i++)
        way.push_back(mix(ring[i % perTurn], course.launcher, course.shrink * float(i) / float(perTurn)));
    return way;
}
}  // namespace

ZoomerMapConfig ZoomerMapConfig::of(const Course& course) {
    const bool closed = course.turns > 0;
    std::vector<Vec2> way = withRoundCorners(course.way, {.reach = course.round, .closed = closed});
    if (closed) {
        way.push_back(way.front());
        way = woundInward(way, course);
    }

    // Measured straight and not along the way, or the balls would overlap in the bends.
    std::vector<Vec2> points{way.front()};
    Vec2 at = way.front();
    for (Vec2 next : way)
        while (at != next) {
            at = stepTowards(at, next, fineStep);
            if (glm::distance(points.back(), at) >= ballSize)
                points.push_back(stepTowards(points.back(), at, ballSize));
        }
    for (Vec2& point : points) point = onField(point);
    return {points};
}

Vec2 ZoomerMapConfig::GetPosition(float progress) const {
    const int step = std::clamp(int(progress), 0, int(pathPointList.size()) - 2);
    return mix(pathPointList[step], pathPointList[step + 1], progress - float(step));
}

}  // namespace match::ball_chain
