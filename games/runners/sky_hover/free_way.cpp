/*
 * Draws a random winding line as a queue of bends, and answers where its middle and its edges are.
 * drawTo() adds bends ahead and drops old ones behind, so it has to be called before at() or
 * edge() is asked about a new stretch. Past the last bend the line runs straight on.
 */
#include "games/runners/sky_hover/free_way.h"

#include "engine/base/curves.h"

namespace runners::sky_hover {

namespace {
constexpr float shortest = 1.6f, longest = 3;        // seconds from bend to bend
constexpr float leastPart = 0.3f, mostPart = 0.55f;  // of how far the craft gets sideways in that time
constexpr float farthest = 62;
constexpr float kept = 1000;  // behind the end that is drawn
constexpr float step = 8;
constexpr float firstHalf = 32, lastHalf = 14, narrowFrom = 8000;  // half its width, and where it stays so
}  // namespace

void FreeWay::drawTo(float z, float speed, float sideways) {
    while (bends.back().z < z) {
        const Bend last = bends.back();
        const float seconds = randomFloat(shortest, longest, chance);
        // The craft can keep up even where the sine curve is steepest, at pi/2 times its average
        // slope: 0.55 of the sideways speed becomes about 0.86.
        const float aside = seconds * sideways * randomFloat(leastPart, mostPart, chance);
        // A bend that would pass the limit goes the other way: from 50, with 20 aside, 70 is
        // beyond 62, so it goes to 30.
        const bool right = last.x + aside > farthest    ? false
                           : last.x - aside < -farthest ? true
                                                        : randomFloat(0, 1, chance) < 0.5f;
        bends.push_back({last.z + seconds * speed, last.x + (right ? aside : -aside)});
    }
    while (bends[1].z < z - kept) bends.pop_front();
}

float FreeWay::at(float z) const {
    for (size_t i = 1; i < bends.size(); i++) {
        const Bend &from = bends[i - 1], &to = bends[i];
        if (z < to.z) return mix(from.x, to.x, ease(Ease::InOutSine, (z - from.z) / (to.z - from.z)));
    }
    return bends.back().x;
}

float FreeWay::edge(float z, float side, float reach) const {
    const float half = mix(firstHalf, lastHalf, z / narrowFrom);
    float edge = -farthest;
    // Multiplying by `side` mirrors the left onto the right, so one maximum serves both. With the
    // middle at 10 and a half width of 32, the left gives -10 + 32 = 22, hence an edge at -22.
    for (float near = -reach; near <= reach; near += step) edge = std::max(edge, side * at(z + near) + half);
    return side * edge;
}

}  // namespace runners::sky_hover
