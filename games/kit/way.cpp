#include "games/kit/way.h"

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
