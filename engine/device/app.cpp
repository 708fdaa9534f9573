#include "engine/device/app.h"

#include "engine/base/settings.h"
#include "engine/device/input.h"
#include "engine/world/pch.h"

namespace {
bool quits = false, paused = false, focused = true;
}  // namespace

void quitApp() {
    if (quits) return;
    quits = true;
    tellQuitting();
    settings().saveNow();
}

bool appQuits() { return quits; }
bool appPaused() { return paused; }

void setAppPaused(bool pause) {
    if (pause == paused) return;
    paused = pause;
    tellPaused(pause);
}

void setAppFocused(bool focus) {
    if (focus == focused) return;
    focused = focus;
    if (!focus) input.releaseAll();
    tellFocused(focus);
}
