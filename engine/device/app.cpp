#include "engine/device/app.h"

#include "engine/base/settings.h"
#include "engine/device/input.h"
#include "engine/world/pch.h"

namespace {
bool quits = false, paused = false, focused = true;

template <class Call>
void tellAll(const char* what, Call call) {
    for (const Ref<Component>& component : findAll<Component>())
        if (component) guarded(*component, what, [&] { call(*component); });
}
}  // namespace

void quitApp() {
    if (quits) return;
    quits = true;
    tellAll("appQuitting", [](Component& component) { component.appQuitting(); });
    settings().saveNow();
}

bool appQuits() { return quits; }
bool appPaused() { return paused; }

void setAppPaused(bool pause) {
    if (pause == paused) return;
    paused = pause;
    tellAll("appPaused", [&](Component& component) { component.appPaused(pause); });
    if (pause) settings().saveNow();  // the system may end a sleeping app without a word
}

void setAppFocused(bool focus) {
    if (focus == focused) return;
    focused = focus;
    if (!focus) input.releaseAll();
    tellAll("appFocused", [&](Component& component) { component.appFocused(focus); });
}
