#pragma once
#include "core/state/host_services.h"
#include "core/state/singletons.h"

// Opens the app's own panels over everything else, one of each kind. HUSystem has their buttons.
class HUSystemSet : public ComponentSingleton<HUSystemSet>, public SystemPanels {
public:
    void SetStartupPanel();  // goes by itself
    void OpenQuitSoftware();
    void OpenWindowsSet();
    void OpenLoginExpired() override;
    void OpenNotReachable() override;
    void OpenDataHttpFail() override;
    void OpenSystemMaintenance();  // asks the server; during maintenance the app stands still

    void created() override;
    FIELDS(OpenQuitSoftware, OpenWindowsSet)

private:
    Ref<Object> open(const std::string& name);
    Ref<Object> openOverPages(const std::string& name);
};

class HUSystem : public Component {
public:
    Ref<Object> reload;  // a button; the rest after a course allows no scene to open anew

    void ButQuitSoftware();
    void DestroyObj();
    void ButLoginExpired();
    void ButtonTeacher();
    void ButtonWindow();
    void ButtonFullScreen();
    void ButtonRestUpdate();
    void ButRefreshScenee();
    void leaveUpdate();  // back to the scene that is still open behind the loading overlay

    void frame() override;
    FIELDS(reload, ButQuitSoftware, DestroyObj, ButLoginExpired, ButtonTeacher, ButtonWindow,
           ButtonFullScreen, ButtonRestUpdate, ButRefreshScenee, leaveUpdate)
};
