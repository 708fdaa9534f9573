#pragma once
#include "core/state/host_services.h"
#include "core/state/singletons.h"

// The panels that are open, oldest first. The back key closes the last one, and asks to quit when there is
// none.
class SetActiveRequest : public ComponentSingleton<SetActiveRequest>, public PanelStack {
public:
    void OpenObject(Ref<Object> panel);
    void CloseObject(Ref<Object> panel);
    void ClearObject() override;  // the panels themselves stay as they are

    void created() override;
    void frame() override;
    FIELDS(OpenObject, CloseObject, ClearObject)

private:
    std::vector<Ref<Object>> panels;
};
