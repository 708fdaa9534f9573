#pragma once
#include "engine/draw/sprite.h"

namespace runners::neon_drift {

// The street between its blocks, laid again and again where the camera looks. Each quarter of the town has
// blocks of its own.
class City : public Component {
public:
    std::vector<Picture> quarters;
    Ref<Object> row;  // template: a piece of the street with the blocks Left and Right
    float height = 14;
    int rowsOfQuarter = 4;

    void created() override;
    void lateFrame() override;
    FIELDS(quarters, row, height, rowsOfQuarter)

private:
    std::vector<Ref<Object>> rows;
    int lowest = 0;
};

}  // namespace runners::neon_drift
