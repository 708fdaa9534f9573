/*
 * Chooses places and pictures for a level by drawing at random until the rules are met. Places are
 * found one after the other, each measured against those before it, and the search for one gives
 * up after a fixed number of tries. Pictures are drawn as a whole set, again and again until the
 * target is among them.
 */
#include "games/vision/target_matching/scatter.h"

#include <algorithm>
#include <limits>

#include "engine/base/random.h"
#include "games/kit/holds.h"

namespace vision::target_matching {

namespace {
constexpr int mostTries = 2000;

// How far a place is from breaking a rule; below 0 it does.
float roomAt(Vec2 place, const std::vector<Vec2>& taken, float pictureWidth) {
    // At (150, 120) the room is 120 - 100 = 20; a neighbour 60 away with pictures 80 wide brings
    // it down to -20.
    float room = std::min(std::abs(place.x), std::abs(place.y)) - freeCross;
    for (Vec2 other : taken) room = std::min(room, glm::distance(place, other) - pictureWidth);
    return room;
}

Vec2 GetUniqueRandomPosition(Vec2 reach, const std::vector<Vec2>& taken, float pictureWidth) {
    Vec2 best{0};
    float bestRoom = std::numeric_limits<float>::lowest();
    // Ends at the first place that breaks no rule, or after the last try with the one that breaks
    // them least. The first try always replaces the (0, 0), as any room beats the lowest float.
    for (int i = 0; i < mostTries && bestRoom < 0; i++) {
        const Vec2 place = reach * randomInCircle();
        if (float room = roomAt(place, taken, pictureWidth); room > bestRoom) {
            best = place;
            bestRoom = room;
        }
    }
    return best;
}

// The shift is 1 to pictures - 1, so it never comes back to the target: target 3 of 5 with shift 4
// gives 7 % 5 = 2. It needs at least two pictures.
int anyBut(int target, int pictures) { return (target + randomInt(1, pictures)) % pictures; }
}  // namespace

std::vector<Vec2> GenerateUniqueRandomPositions(int count, Vec2 area, float pictureWidth) {
    std::vector<Vec2> places;
    while (int(places.size()) < count)
        places.push_back(GetUniqueRandomPosition((area - pictureWidth) * 0.5f, places, pictureWidth));
    return places;
}

std::vector<int> drawPictures(int count, int pictures, int target) {
    std::vector<int> drawn(count, target);
    if (count < 3 || pictures < 2) return drawn;  // the draw below would never give a target, or nothing else
    do {
        // With 5 places the draw is 0 to 4, and 3 and 4 give the target: two in five. With 4
        // places only 3 does, one in four.
        for (int& picture : drawn)
            picture = randomInt(0, count) > count / 2 ? target : anyBut(target, pictures);
    } while (!holds(drawn, target));
    return drawn;
}

}  // namespace vision::target_matching
