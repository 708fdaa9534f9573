#pragma once
#include "engine/world/content.h"
#include "games/jump/free_flight/route.h"

namespace jump::free_flight {

// Hangs another route into the sky at each opening. The first one since the app was opened is easy.
class RouteSetter : public Component {
public:
    Data<std::vector<Route>> routes;
    Ref<Object> pickup, flock;  // templates

    static inline std::optional<Route> asked;  // by tests: this one comes next

    void created() override;
    FIELDS(routes, pickup, flock)

private:
    Route draw() const;
};

}  // namespace jump::free_flight
