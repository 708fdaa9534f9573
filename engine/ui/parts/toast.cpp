#include "engine/ui/parts/toast.h"

#include "engine/world/world.h"

namespace {
constexpr double fadeTime = 0.2;
}

void showToast(const std::string& text) {
    static Ref<Toast> toast;
    if (!toast) {
        Ref<Object> pattern = loadTemplate("ui/toast");
        if (!pattern) return;
        Ref<Object> made = copy(pattern);
        keepForever(*made);
        toast = made->get<Toast>();
    }
    toast->show(text);
}

void Toast::show(std::string text) {
    if (!waiting.empty() && waiting.back() == text) return;
    waiting.push_back(std::move(text));
}

// Real time: the game may be held.
void Toast::frame() {
    double age = realTime() - since;
    if (age >= time && !waiting.empty()) {
        label->text = waiting.front();
        waiting.erase(waiting.begin());
        since = realTime();
        age = 0;
    }
    fade->alpha = float(std::clamp(std::min(age, time - age) / fadeTime, 0.0, 1.0));
}
