#include "games/runners/ground_pack/floats.h"

#include "engine/base/random.h"

namespace runners::ground_pack {

namespace {
constexpr int rowsApart = 2;
constexpr float nearest = 6.2f, farthest = 8.4f;  // tiles from the middle
constexpr float milk = -0.2f;
}  // namespace

void Floats::lay(Vec3 row, int number) {
    if (number % rowsApart != 0) return;
    if (pools.empty())
        for (const auto& kind : kinds) pools.emplace_back(kind, object());
    const float side = number / rowsApart % 2 == 0 ? -1 : 1;
    const Vec3 place = row + Vec3(1, 0, -1) * side * randomFloat(nearest, farthest);
    pools[number / rowsOfAKind % pools.size()].take({place.x, milk, place.z},
                                                    turnAbout({0, 1, 0}, randomFloat(0, 360)));
}

}  // namespace runners::ground_pack
