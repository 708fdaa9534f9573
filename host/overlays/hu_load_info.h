#pragma once
#include "core/state/host_services.h"
#include "core/state/singletons.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"

// Covers the screen while a scene is fetched and opened, and says when that failed.
class HULoadInfo : public ComponentSingleton<HULoadInfo>, public LoadingOverlay {
public:
    void InitHULoadInfo();  // once, by the host

    void LoadSceneSet(bool on) override;
    void SetVersionProgressInfo(const std::string& msg, const std::string& ver, float progress) override;
    void ShowMessage(const std::string& title, const std::string& content) override;

    void created() override;
    void lateFrame() override;
    FIELDS()

private:
    Ref<Object> panel;
    Ref<OpacityGroup> fade;
    Ref<ProgressBar> progress;
    Ref<Text> percent, className, version, tip;
    double since = 0;
};
