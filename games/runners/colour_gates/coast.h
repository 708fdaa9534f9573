#pragma once
#include "engine/base/json.h"
#include "engine/world/object.h"

namespace runners::colour_gates {

struct Bay {
    std::vector<Ref<Object>> sights;
    Color sea, sun;  // each has another hour
    RECORD(sights, sea, sun)
};

// What stands in the sea on both sides of the path, and its light. Both change from bay to bay.
class Coast : public Component {
public:
    std::vector<Bay> bays;
    Ref<Object> sea;  // stays below the drop

    void reach(Vec2 place);  // seen from above
    FIELDS(bays, sea)

private:
    const Bay& bayAt(int row) const;
    void setUp(int row);

    struct Sight {
        Ref<Object> object;
        int row;
    };
    std::vector<Sight> sights;
    std::optional<int> next;       // row
    const Bay* reached = nullptr;  // whose light it is
};

}  // namespace runners::colour_gates
