#pragma once
// For tests and tools: presses buttons as a finger would, found by what can be read on them.
#include "engine/device/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"

// All texts at and below an object.
inline std::string readable(const Object& object) {
    std::string all;
    for (auto& text : object.getAllBelow<Text>())
        if (!text->text.empty()) all += (all.empty() ? "" : " ") + text->text;
    return all;
}

inline bool canRead(const std::string& wanted) {
    auto texts = findAll<Text>();
    return std::any_of(texts.begin(), texts.end(),
                       [&](auto& text) { return text->text.find(wanted) != std::string::npos; });
}

inline Vec2 fingerPlace(const Control& control) {
    Bounds2D area = control.object().rectangle()->area();
    return screenPoint(control.object(), (area.min + area.max) * 0.5f);
}

// What a finger would reach now: nothing that is off, covered or beside the screen.
inline std::vector<Ref<Control>> reachable() {
    std::vector<Ref<Control>> found;
    for (auto& control : findAll<Control>()) {
        if (!control->canUse() || !canvasOf(control->object())) continue;
        auto under = uiUnder(fingerPlace(*control));
        if (!under.empty() && under[0]->isBelow(control->object())) found.push_back(control);
    }
    return found;
}

// Whether a child has seen it for long enough to press it.
inline bool seen(const Control& control) { return takesPress(control.object()); }

// The nth one with this text or name; none when there is none. Those that say just that come before those
// that say more.
inline Ref<Control> findControl(const std::string& wanted, int number = 1) {
    std::vector<Ref<Control>> named, others;
    for (auto& control : reachable()) {
        const std::string text = readable(control->object());
        if (control->object().name == wanted || text == wanted) named.push_back(control);
        else if (text.find(wanted) != text.npos) others.push_back(control);
    }
    named.insert(named.end(), others.begin(), others.end());
    return number <= int(named.size()) ? named[size_t(number - 1)] : Ref<Control>();
}
