#pragma once
// What the core asks of the host above it. The host's components enter themselves when they are created:
//
//     class HUWarningTip : public ComponentSingleton<HUWarningTip>, public Toasts {
//         void created() override { ComponentSingleton::created(); Services::toasts = *this; }
//
// The core tests for them before each call and works without: if (Services::toasts) Services::toasts->…
#include <string>

#include "engine/world/component.h"

class Toasts {
public:
    virtual void WarningTip(const std::string& text) = 0;  // OtherTool::WarningTip() also logs it
    virtual void SetWaitLoadActive(bool on) = 0;           // a switch; UserWaits does the counting

protected:
    ~Toasts() = default;
};

class LoadingOverlay {
public:
    virtual void LoadSceneSet(bool on) = 0;
    // Each empty value leaves its part as it is. `ver` holds the scene's display name, a comma and the
    // version.
    virtual void SetVersionProgressInfo(const std::string& msg, const std::string& ver, float progress) = 0;
    virtual void ShowMessage(const std::string& title,
                             const std::string& content) = 0;  // with a retry button

protected:
    ~LoadingOverlay() = default;
};

class SystemPanels {
public:
    virtual void OpenLoginExpired() = 0;
    virtual void OpenNotReachable() = 0;
    virtual void OpenDataHttpFail() = 0;

protected:
    ~SystemPanels() = default;
};

class PanelStack {
public:
    virtual void ClearObject() = 0;  // forgets the open panels

protected:
    ~PanelStack() = default;
};

class DeviceReport {
public:
    virtual void PostAddDevicesInfo() = 0;

protected:
    ~DeviceReport() = default;
};

class Courses {
public:
    // Stops and hides every course clock, and puts the app back as it is outside of games.
    virtual void leaveCourse() = 0;

protected:
    ~Courses() = default;
};

// Reads as empty once its component is gone.
template <class Interface>
class Service {
public:
    template <std::derived_from<Interface> T>
    Service& operator=(T& newcomer) {
        component = newcomer;
        calls = &newcomer;
        return *this;
    }
    explicit operator bool() const { return bool(component); }
    Interface* operator->() const { return (void)*component, calls; }

private:
    Ref<Component> component;
    Interface* calls = nullptr;
};

struct Services {
    static inline Service<Toasts> toasts;
    static inline Service<LoadingOverlay> loading;
    static inline Service<SystemPanels> panels;
    static inline Service<PanelStack> panelStack;
    static inline Service<DeviceReport> deviceReport;
    static inline Service<Courses> courses;
};
