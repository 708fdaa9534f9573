#pragma once
#include "engine/ui/text.h"

// Beside a Text that shows a name from outside: what doesn't fit even at the smallest size ends in "…".
class CutShort : public Component {
public:
    void created() override { label = get<Text>(); }
    void lateFrame() override;
    FIELDS()

private:
    bool fits() const;

    Ref<Text> label;
    std::string whole, shown;
    Vec2 room{0};
};
