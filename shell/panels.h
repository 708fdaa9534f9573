#pragma once
// Panels of a screen that the back key closes: each screen opens and closes them through the host's panel
// stack.
#include "host/overlays/set_active_request.h"

// `back` is for a panel that has more to do than to close when the back key is pressed.
inline void openPanel(const Ref<Object>& panel, Callback<> back = {}) {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->OpenWithBack(panel, std::move(back));
}
inline void closePanel(const Ref<Object>& panel) {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->CloseObject(panel);
}
inline bool anyPanelOpen(const Ref<Object>& besides = {}) {
    return SetActiveRequest::Instance && SetActiveRequest::Instance->anyOpen(besides);
}
inline void forgetPanels() {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->ClearObject();
}
