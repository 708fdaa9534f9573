#pragma once
#include "engine/ui/button.h"

// A dot that says "new" on a button, until the button was pressed once.
class UpdateDotTip : public Component {
public:
    Ref<Button> ButtonDot;

    void ButtonDotClick();
    void started() override;
    FIELDS(ButtonDot)
};
