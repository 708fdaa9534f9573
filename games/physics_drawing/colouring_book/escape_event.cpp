#include "games/physics_drawing/colouring_book/escape_event.h"

#include "engine/device/input.h"
#include "host/overlays/set_active_request.h"

namespace physics_drawing::colouring_book {

// Inside the app the host hears the key, and tells the page on top.
void DrawingAndColoring_EscapeEvent::enabled() {
    if (const auto host = SetActiveRequest::Instance)
        host->OpenWithBack(object(), {*this, [this] { OnEscapeClick(); }});
}
void DrawingAndColoring_EscapeEvent::disabled() {
    if (const auto host = SetActiveRequest::Instance) host->CloseObject(object());
}
void DrawingAndColoring_EscapeEvent::frame() {
    if (!SetActiveRequest::Instance && input.real().key(Key::escape).down) OnEscapeClick();
}

}  // namespace physics_drawing::colouring_book
