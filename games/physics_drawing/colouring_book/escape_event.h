#pragma once
#include "engine/world/signal.h"

namespace physics_drawing::colouring_book {

// On a page that the back key closes while it is shown.
class DrawingAndColoring_EscapeEvent : public Component {
public:
    Signal<> escapeEvent;

    void OnEscapeClick() { escapeEvent(); }
    void enabled() override;
    void disabled() override;
    void frame() override;
    FIELDS(escapeEvent, OnEscapeClick)
};

}  // namespace physics_drawing::colouring_book
