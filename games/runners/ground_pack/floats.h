#pragma once
#include "engine/world/pool.h"

namespace runners::ground_pack {

// What floats in the milk on both sides: another kind after so many rows, which tells how far the child has
// come.
class Floats : public Component {
public:
    std::vector<Ref<Object>> kinds;
    int rowsOfAKind = 36;

    void lay(Vec3 row, int number);
    FIELDS(kinds, rowsOfAKind)

private:
    std::vector<Pool> pools;
};

}  // namespace runners::ground_pack
