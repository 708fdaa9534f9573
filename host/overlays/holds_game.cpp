// A question that may come in the middle of play: the game waits for the answer.
#include <optional>

#include "engine/world/component.h"
#include "engine/world/time.h"

namespace {
class HoldsGame : public Component {
public:
    void enabled() override { standstill.emplace(); }
    void disabled() override { standstill.reset(); }
    FIELDS()

private:
    std::optional<Standstill> standstill;
};
}  // namespace
