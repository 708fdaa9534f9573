#pragma once
#include "core/state/host_services.h"
#include "core/state/singletons.h"
#include "core/web/callback.h"

// The panels that are open, oldest first. The back key closes the last one, and asks to quit when there is
// none.
class SetActiveRequest : public ComponentSingleton<SetActiveRequest>, public PanelStack {
public:
    void OpenObject(Ref<Object> panel);
    void OpenWithBack(Ref<Object> panel, Callback<> back);  // the back key calls this in place of closing it
    void CloseObject(Ref<Object> panel);
    void ClearObject() override;                          // the panels themselves stay as they are
    bool anyOpen(const Ref<Object>& besides = {}) const;  // with something to see in it

    void created() override;
    void frame() override;
    FIELDS(OpenObject, CloseObject, ClearObject)

private:
    struct Open {
        Ref<Object> panel;
        Callback<> back;
    };
    std::vector<Open> panels;
};
