#include "games/kit/way.h"

#include "engine/base/curves.h"

float lengthOf(const std::vector<Vec2>& way) {
    float length = 0;
    for (size_t i = 1; i < way.size(); i++) length += glm::distance(way[i - 1], way[i]);
    return length;
}

Vec2 pointAlong(const std::vector<Vec2>& way, float distance) {
    for (size_t i = 1; i < way.size(); i++) {
        const float leg = glm::distance(way[i - 1], way[i]);
        if (distance < leg) return mix(way[i - 1], way[i], distance / leg);
        distance -= leg;
    }
    return way.back();
}

std::vector<Vec2> evenly(const std::vector<Vec2>& way, float step) {
    const float length = lengthOf(way);
    const int steps = std::max(1, int(std::ceil(length / step)));
    std::vector<Vec2> found;
    for (int i = 0; i <= steps; i++) found.push_back(pointAlong(way, length * float(i) / float(steps)));
    return found;
}

std::vector<Vec2> withRoundCorners(const std::vector<Vec2>& corners, Rounding how) {
    const size_t count = corners.size();
    std::vector<Vec2> way;
    for (size_t i = 0; i < count; i++) {
        const Vec2 corner = corners[i];
        if (!how.closed && (i == 0 || i + 1 == count)) {
            way.push_back(corner);
            continue;
        }
        auto towards = [&](Vec2 other) {
            const float most = glm::distance(corner, other) * how.mostOfLeg;
            return deep(stepTowards(corner, other, std::min(how.reach, most)));
        };
        const Vec3 in = towards(corners[(i + count - 1) % count]), out = towards(corners[(i + 1) % count]);
        for (int step = 0; step <= how.steps; step++)
            way.push_back(flat(bezier(in, deep(corner), out, float(step) / float(how.steps))));
    }
    return way;
}
