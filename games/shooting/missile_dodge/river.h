#pragma once
#include "engine/draw/sprite.h"

namespace shooting::missile_dodge {

// The river far below. It has no end and yet is the same wherever one comes back; each stretch has other
// things on it.
class River : public Component {
public:
    static constexpr int startOrder = 10;  // after the camera has moved

    float depth = 0.6f;             // so much slower than what flies it passes by
    float cell = 6;                 // units between two things
    int across = 7;                 // cells in sight
    std::vector<Picture> pictures;  // from stretch to stretch
    int atOnce = 3;                 // of them in one stretch
    Ref<Object> thing, water;       // a template with its Sprite, and the ripples
    float waterTile = 5.12f;

    void started() override;
    void lateFrame() override;
    FIELDS(depth, cell, across, pictures, atOnce, thing, water, waterTile)

private:
    struct Place {
        Ref<Object> thing;
        std::optional<std::pair<int, int>> cell;  // that it shows
    };
    void dress(Object& thing, int column, int row) const;

    std::vector<Place> places;
};

}  // namespace shooting::missile_dodge
