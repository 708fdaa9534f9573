#include "host/overlays/set_active_request.h"

#include "core/state/game_static.h"
#include "core/web/web_parts.h"
#include "engine/device/input.h"
#include "engine/media/web_view.h"
#include "engine/ui/dropdown.h"
#include "host/hot_update_controller.h"
#include "host/overlays/hu_system_set.h"

void SetActiveRequest::created() {
    ComponentSingleton::created();
    Services::panelStack = *this;
}

void SetActiveRequest::OpenObject(Ref<Object> panel) { OpenWithBack(panel, {}); }

void SetActiveRequest::OpenWithBack(Ref<Object> panel, Callback<> back) {
    if (!panel) return;
    panel->setOn(true);
    if (std::ranges::find(panels, panel, &Open::panel) == panels.end())
        panels.push_back({panel, std::move(back)});
}

void SetActiveRequest::CloseObject(Ref<Object> panel) {
    if (!panel) return;
    panel->setOn(false);
    std::erase_if(panels, [&](const Open& one) { return one.panel == panel; });
}

// What lies over all scenes stays, and so does its way back.
void SetActiveRequest::ClearObject() {
    std::erase_if(panels, [&](const Open& one) {
        return !one.panel || !one.panel->on() || !one.panel->isBelow(object());
    });
}

bool SetActiveRequest::anyOpen(const Ref<Object>& besides) const {
    return std::ranges::any_of(panels, [&](const Open& one) {
        return one.panel && one.panel != besides && one.panel->getBelow<Graphic>();
    });
}

void SetActiveRequest::frame() {
    if (!input.real().key(Key::escape).down || GameStatic::IsSetActiveRequest || WebView::anyShown()) return;
    if (UserWaits::now()) return;  // the answer needs the panel that asked for it
    if (HotUpdateController::Instance && HotUpdateController::Instance->IsQuitAppPanel()) return;
    for (auto& choice : findAll<Dropdown>())
        if (choice->isOpen()) return choice->close();
    std::erase_if(panels,
                  [](auto& one) { return !one.panel || one.panel->doomed(); });  // went with their scene
    if (panels.empty()) {
        if (HUSystemSet::Instance) HUSystemSet::Instance->OpenQuitSoftware();
    } else if (Open last = panels.back(); last.back) {
        last.back();
    } else {
        CloseObject(last.panel);
    }
}
