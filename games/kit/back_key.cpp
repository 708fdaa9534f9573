#include "games/kit/back_key.h"

#include "engine/device/input.h"
#include "host/overlays/set_active_request.h"

// Inside the app the host hears the key, and tells the page on top.
void BackKey::enabled() {
    if (const auto host = SetActiveRequest::Instance)
        host->OpenWithBack(object(), {*this, [this] { OnEscapeClick(); }});
}
void BackKey::disabled() {
    if (const auto host = SetActiveRequest::Instance) host->CloseObject(object());
}
void BackKey::frame() {
    if (!SetActiveRequest::Instance && input.real().key(Key::escape).down) OnEscapeClick();
}
