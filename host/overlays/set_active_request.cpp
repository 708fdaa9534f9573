#include "host/overlays/set_active_request.h"

#include "core/state/game_static.h"
#include "engine/device/input.h"
#include "engine/media/web_view.h"
#include "host/hot_update_controller.h"
#include "host/overlays/hu_system_set.h"

void SetActiveRequest::created() {
    ComponentSingleton::created();
    Services::panelStack = *this;
}

void SetActiveRequest::OpenObject(Ref<Object> panel) {
    if (!panel) return;
    panel->setOn(true);
    if (std::find(panels.begin(), panels.end(), panel) == panels.end()) panels.push_back(panel);
}

void SetActiveRequest::CloseObject(Ref<Object> panel) {
    if (!panel) return;
    panel->setOn(false);
    std::erase(panels, panel);
}

void SetActiveRequest::ClearObject() { panels.clear(); }

void SetActiveRequest::frame() {
    if (!input.key(Key::escape).down || GameStatic::IsSetActiveRequest || WebView::anyShown()) return;
    if (HotUpdateController::Instance && HotUpdateController::Instance->IsQuitAppPanel()) return;
    std::erase_if(panels, [](auto& panel) { return !panel || panel->doomed(); });  // went with their scene
    if (!panels.empty()) CloseObject(panels.back());
    else if (HUSystemSet::Instance) HUSystemSet::Instance->OpenQuitSoftware();
}
