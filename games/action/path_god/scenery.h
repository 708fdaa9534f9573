#pragma once
#include "engine/base/curves.h"
#include "engine/base/json.h"
#include "engine/draw/camera.h"
#include "engine/draw/sprite.h"

namespace action::path_god {

// What floats behind the path, on either side in turn. It sinks while the view rises, the more slowly, the
// farther off it is, and something else comes from above.
struct FarLayer {
    std::vector<Picture> pictures;  // in turn
    float speed = 0.3f;             // of the path's
    float gap = 2.4f;               // from one up to the next
    float aside = 3.3f;             // from the middle of the view
    int order = 0;
    bool isMist = false;  // has the colour of the air
    RECORD(pictures, speed, gap, aside, order, isMist)
};

// Beside the camera: the seasons go by while the path climbs, in the sky and among the rocks.
class Scenery : public Component {
public:
    std::vector<FarLayer> layers;
    Gradient skyTops, skyBottoms, air;  // over a year
    float year = 100;                   // units up
    float season = 0;                   // where it begins, 0..1

    void started() override;
    void lateFrame() override;
    FIELDS(layers, skyTops, skyBottoms, air, year, season)

private:
    std::vector<std::vector<Ref<Sprite>>> shown;  // of each layer
};

}  // namespace action::path_god
