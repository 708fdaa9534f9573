/*
 * Furnishes the sea along a diagonal path, row by row. Each call of reach moves the sea along,
 * fades the light if another bay begins, sets up the rows ahead and destroys the sights left
 * behind. Rows are set up once and in rising order, so destroyed ones don't come back if the place
 * returns to them.
 */
#include "games/runners/colour_gates/coast.h"

#include "engine/base/random.h"
#include "engine/draw/daylight.h"
#include "engine/draw/model.h"
#include "engine/world/tween.h"

namespace runners::colour_gates {

namespace {
constexpr float rowLength = 7.5f;  // along the diagonal, which the path follows
constexpr int behind = 2, ahead = 6;
constexpr int bayRows = 14;
constexpr float middle = 3.2f;               // of the path's turns, to the left of the diagonal
constexpr float nearest[] = {10.5f, 19.5f};  // to either side of it: two lines of sights
constexpr float scatter = 1.5f;
constexpr float turns = 14;  // degrees
constexpr float lightTime = 5;
}  // namespace

// Rows before the start count as row 0. Rows 0 to 13 are the first bay, 14 begins the next, and
// after the last one the first returns.
const Bay& Coast::bayAt(int row) const { return bays[size_t(std::max(row, 0) / bayRows) % bays.size()]; }

void Coast::reach(Vec2 place) {
    sea->setPosition({place.x, sea->position().y, place.y});
    // The place is projected onto the diagonal: (9, 9) is 12.7 units along it, which is row 1.
    const int row = int(std::floor((place.x + place.y) / std::sqrt(2.0f) / rowLength));
    if (!next) next = row - behind;
    // Bays are told apart by address, so the list mustn't be rebuilt once this has run.
    if (const Bay& bay = bayAt(row); &bay != std::exchange(reached, &bay)) {
        change(*this, sea->get<Model>()->own().color, bay.sea, lightTime);
        change(*this, sceneLight().sun, bay.sun, lightTime);
    }
    for (; *next <= row + ahead; ++*next) setUp(*next);
    std::erase_if(sights, [&](Sight& sight) {
        if (sight.row >= row - behind) return false;
        destroy(sight.object);
        return true;
    });
}

void Coast::setUp(int row) {
    const Vec2 along = normalized(Vec2(1, 1)), aside = normalized(Vec2(-1, 1));
    std::vector<Ref<Object>> kinds = shuffled(bayAt(row).sights);
    size_t number = 0;
    for (float distance : nearest)
        for (float side : {-1.0f, 1.0f}) {
            // The path swings between 0 and about 6.4 units left of the diagonal. Measured from
            // its middle, the nearest sights stand 7.3 units to the right and 13.7 to the left,
            // clear of both edges.
            const Vec2 place = along * (float(row) + randomFloat(0, 0.3f)) * rowLength +
                               aside * (middle + side * (distance + randomFloat(0, scatter)));
            Ref<Object> object =
                copy(kinds[number++ % kinds.size()], Vec3(place.x, sea->position().y, place.y));
            object->setAngles({0, 45 + randomFloat(-turns, turns), 0});
            sights.push_back({object, row});
        }
}

}  // namespace runners::colour_gates
