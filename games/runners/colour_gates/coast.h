#pragma once
#include "engine/base/json.h"
#include "engine/world/object.h"

namespace runners::colour_gates {

struct Bay {
    std::vector<Ref<Object>> sights;
    RECORD(sights)
};

// What stands in the sea on both sides of the path. It changes from bay to bay.
class Coast : public Component {
public:
    std::vector<Bay> bays;
    Ref<Object> sea;  // stays below the drop

    void reach(Vec2 place);  // seen from above
    FIELDS(bays, sea)

private:
    void setUp(int row);

    struct Sight {
        Ref<Object> object;
        int row;
    };
    std::vector<Sight> sights;
    std::optional<int> next;  // row
};

}  // namespace runners::colour_gates
