#include "games/shooting/missile_dodge/river.h"

#include "engine/draw/camera.h"

namespace shooting::missile_dodge {

namespace {
constexpr int stretch = 5;  // cells

// Always the same number for the same place, from 0 to 1.
float chanceAt(int column, int row, int what) {
    uint32_t hash = uint32_t(column) * 73856093u ^ uint32_t(row) * 19349663u ^ uint32_t(what) * 83492791u;
    hash = (hash ^ (hash >> 15)) * 2246822519u;
    hash = (hash ^ (hash >> 13)) * 3266489917u;
    return float((hash ^ (hash >> 16)) & 0xFFFFFF) / float(0x1000000);
}
int below(int number, int size) { return int(std::floor(float(number) / float(size))); }
}  // namespace

void River::started() {
    for (int i = 0; i < across * across; i++)
        places.push_back({copy(thing, Ref<Object>(object())), std::nullopt});
    lateFrame();
}

void River::lateFrame() {
    const Vec2 eye = flat(mainCamera()->object().position()), over = eye * depth;
    water->setPosition(eye - Vec2(wrapped(over.x, waterTile), wrapped(over.y, waterTile)));
    const int left = int(std::floor(over.x / cell)) - across / 2,
              low = int(std::floor(over.y / cell)) - across / 2;
    for (int i = 0; i < int(places.size()); i++) {
        Place& place = places[i];
        // Each keeps its cell until that is out of sight.
        const int column = left + int(wrapped(float(i % across - left), float(across))),
                  row = low + int(wrapped(float(i / across - low), float(across)));
        if (place.cell != std::pair(column, row)) {
            place.cell = {column, row};
            dress(*place.thing, column, row);
        }
        const Vec2 middle{float(column) + 0.35f + chanceAt(column, row, 0) * 0.3f,
                          float(row) + 0.35f + chanceAt(column, row, 1) * 0.3f};
        place.thing->setPosition(eye - over + middle * cell);
    }
}

void River::dress(Object& thing, int column, int row) const {
    const float first = chanceAt(below(column, stretch), below(row, stretch), 2) * float(pictures.size());
    const float next = chanceAt(column, row, 3) * float(atOnce);
    thing.get<Sprite>()->picture = pictures[(int(first) + int(next)) % pictures.size()];
    thing.setAngles({0, 0, chanceAt(column, row, 4) * 360});
    thing.setOn(chanceAt(column, row, 5) < 0.7f);
}

}  // namespace shooting::missile_dodge
