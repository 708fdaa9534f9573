#pragma once
#include "engine/base/json.h"
#include "engine/world/world.h"

namespace jump::free_flight {

// Sky and light, which change from flight to flight.
class Weather : public Component {
public:
    struct Sky {
        Color top, bottom;  // behind everything
        Color sun, light;   // on everything
        RECORD(top, bottom, sun, light)
    };
    std::vector<Sky> skies;

    void created() override;
    FIELDS(skies)
};

}  // namespace jump::free_flight
