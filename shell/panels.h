#pragma once
// Panels of a screen that the back key closes: each screen opens and closes them through the host's panel
// stack.
#include "host/overlays/set_active_request.h"

inline void openPanel(const Ref<Object>& panel) {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->OpenObject(panel);
}
inline void closePanel(const Ref<Object>& panel) {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->CloseObject(panel);
}
inline void forgetPanels() {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->ClearObject();
}
