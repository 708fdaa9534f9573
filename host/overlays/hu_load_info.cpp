#include "host/overlays/hu_load_info.h"

#include "core/state/path_static.h"
#include "core/tools/other_tool.h"

namespace {
// A scene that is on the device opens before anybody sees the overlay.
constexpr double hiddenTime = 0.25, fadeTime = 0.2;
}  // namespace

void HULoadInfo::created() {
    ComponentSingleton::created();
    Services::loading = *this;
}

void HULoadInfo::InitHULoadInfo() {
    panel = OtherTool::Instantiate(std::string(PathStatic::LocalPath::Global) + "LoadSceneInfo", object());
    if (!panel) return;
    fade = panel->get<OpacityGroup>();
    progress = panel->find("ProgressBg")->get<ProgressBar>();
    percent = panel->find("ProgressBg/TextProgress")->get<Text>();
    className = panel->find("ImageClassName/TextClassName")->get<Text>();
    version = panel->find("ImagerVersion/TextrVersion")->get<Text>();
    tip = panel->find("TextLoadTip")->get<Text>();
}

void HULoadInfo::LoadSceneSet(bool on) {
    if (!panel) return;
    if (on) {
        if (!panel->on()) since = realTime();
        progress->value = 0;
        for (auto& text : {percent, className, version, tip}) text->text = "";
        lateFrame();
    }
    panel->setOn(on);
}

void HULoadInfo::lateFrame() {
    if (fade) fade->alpha = float(std::clamp((realTime() - since - hiddenTime) / fadeTime, 0.0, 1.0));
}

void HULoadInfo::SetVersionProgressInfo(const std::string& msg, const std::string& ver, float part) {
    if (!panel) return;
    if (!msg.empty()) tip->text = msg;
    if (!ver.empty()) {
        size_t comma = ver.find(',');
        className->text = ver.substr(0, comma);
        version->text = comma == ver.npos ? "" : ver.substr(comma + 1);
    }
    if (part != 0) {
        progress->value = part;
        percent->text = formatText("{0:F2}%", part * 100);
    }
}

void HULoadInfo::ShowMessage(const std::string& title, const std::string& content) {
    Ref<Object> message =
        OtherTool::Instantiate(std::string(PathStatic::LocalPath::Global) + "LoadMessage", object());
    if (message) message->find("Message/TextContent")->get<Text>()->text = title + content;
}
