#pragma once
#include "engine/ui/text.h"

namespace road_runners {

// On a text: all coins that the child has. The number that stood here before counts up or down to them.
class CoinCount : public Component {
public:
    void started() override;
    void frame() override;
    FIELDS()

private:
    Ref<Text> text;
    int from = 0, to = 0;
    float time = 0;  // since the coins changed
};

}  // namespace road_runners
