#pragma once
#include "engine/world/signal.h"

// On a page, or whatever else the back key closes while it is shown.
class BackKey : public Component {
public:
    Signal<> escapeEvent;

    void OnEscapeClick() { escapeEvent(); }
    void enabled() override;
    void disabled() override;
    void frame() override;
    FIELDS(escapeEvent, OnEscapeClick)
};
