#include "engine/ui/input_field.h"

#include "engine/base/text.h"
#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer_events.h"

FIELDS_HERE(InputField)

namespace {
constexpr double blink = 1;  // seconds, half of them seen
}

void InputField::set(std::string now) {
    std::string before = text;
    setSilently(std::move(now));
    if (text != before) onChange(text);
}

void InputField::setSilently(std::string now) {
    text = most > 0 ? subText(now, 0, most) : std::move(now);
    at = std::min(at, textLength(text));
}

void InputField::focus() {
    if (canUse()) select(Ref<Object>(object()));
}

void InputField::leave() {
    if (focused) select(nullptr);
}

void InputField::selected() {
    focused = true;
    at = textLength(text);
    since = realTime();
}

void InputField::deselected() {
    if (!focused) return;
    focused = false;
    onEnd(text);
}

void InputField::disabled() {
    Control::disabled();
    leave();
}

void InputField::pointerDown(const Pointer& pointer) {
    Control::pointerDown(pointer);
    if (focused && label)
        at = std::min(label->letterAt(localPoint(label->object(), pointer.position)), textLength(text));
    since = realTime();
}

void InputField::type(const std::string& typed) {
    std::string fitting;
    for (std::string letter : characters(typed)) {
        // Full-width digits, as Chinese input methods can write them.
        if (digits && letter >= "０" && letter <= "９") letter = char('0' + letter[2] - "０"[2]);
        if (letter[0] >= 0 && letter[0] < ' ') continue;
        if (digits && (letter < "0" || letter > "9")) continue;
        if (most > 0 && textLength(text) + textLength(fitting) >= most) break;
        fitting += letter;
    }
    if (fitting.empty()) return;
    std::string now = subText(text, 0, at) + fitting + subText(text, at);
    at += textLength(fitting);
    set(now);
}

void InputField::frame() {
    if (!focused) return;
    const Input& now = input.real();  // also on a page that takes the input
    int before = at, length = textLength(text);
    if (!now.typed.empty()) type(now.typed);
    if (now.key(Key::backspace).typed && at > 0) {
        at--;
        set(subText(text, 0, at) + subText(text, at + 1));
    }
    if (now.key(Key::del).typed && at < length) set(subText(text, 0, at) + subText(text, at + 1));
    if (now.key(Key::left).typed) at = std::max(at - 1, 0);
    if (now.key(Key::right).typed) at = std::min(at + 1, textLength(text));
    if (now.key(Key::home).down) at = 0;
    if (now.key(Key::end).down) at = textLength(text);
    if (at != before) since = realTime();
    if (now.key(Key::enter).down || now.key(Key::padEnter).down) leave();
}

void InputField::showText() {
    if (hint) hint->setOn(text.empty());
    if (!label) return;
    std::string seen = text;
    if (password && !readable) {
        seen.clear();
        for (int i = textLength(text); i > 0; i--) seen += "●";
    }
    label->text = seen;
    label->tags = label->wrap = false;

    // A long text slides so that the caret stays in sight.
    Rectangle& line = *label->object().rectangle();
    Ref<Object> frame = label->object().parent();
    Vec2 place = label->caret(at);
    if (frame && frame->rectangle()) {
        Bounds2D view = frame->rectangle()->area();
        float now = label->object().localPosition().x, x = place.x + now, shift = 0;
        if (x > view.max.x) shift = view.max.x - x;
        if (x < view.min.x) shift = view.min.x - x;
        if (label->preferredWidth() <= view.size().x) shift = -line.anchoredPosition().x;
        if (shift != 0) line.setAnchoredPosition(line.anchoredPosition() + Vec2(shift, 0));
    }
    // Input methods make words, which nobody would see behind the dots of a password.
    if (focused && !password) writeAt(screenPoint(label->object(), place));
    if (!caret) return;
    caret->setOn(focused && std::fmod(realTime() - since, blink) < blink / 2);
    if (caret->rectangle()) caret->setPosition(label->object().toWorld(deep(place)));
}
