#pragma once
// Where the road leads through.
#include "engine/base/json.h"
#include "engine/draw/camera.h"
#include "engine/draw/model.h"
#include "engine/world/pool.h"
#include "games/road_runners/road_kit/camera.h"

namespace road_runners::coin_hoarder {

// The town has several districts, and each level leads through another one.
class Street : public Component {
public:
    struct District {
        std::vector<std::string> sides;  // what stands beside the road there
        Color ground, top, bottom;       // the last two are the sky's
        RECORD(sides, ground, top, bottom)
    };
    std::vector<District> districts;
    Ref<Model> ground;
    Ref<Object> things;  // all that may stand there, by name

    void enter(int level);
    void dress(Object& side);  // with something else than before
    FIELDS(districts, ground, things)

private:
    District here;
    std::map<std::string, Pool> pools;
};

// Sees the whole road, also from its edge.
class StreetCamera : public CameraRootController {
public:
    float aside = 0.5f;  // so much of the way to the edge it goes along
    FIELDS_OF(CameraRootController, aside)

protected:
    Vec3 goal() const override;
};

}  // namespace road_runners::coin_hoarder
