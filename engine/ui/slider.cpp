#include "engine/ui/slider.h"

#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"

FIELDS_HERE(ProgressBar)
FIELDS_HERE(Slider)

namespace {
// Ties a rectangle to the part between two places of its frame.
void tie(const Ref<Object>& object, float low, float high, bool upright) {
    if (!object || !object->rectangle()) return;
    Rectangle& rectangle = *object->rectangle();
    Vec2 min = rectangle.anchorMin(), max = rectangle.anchorMax();
    min[upright] = low;
    max[upright] = high;
    if (min != rectangle.anchorMin() || max != rectangle.anchorMax()) rectangle.setAnchors(min, max);
}
}  // namespace

void ProgressBar::lateFrame() { tie(bar, 0, std::clamp(value, 0.0f, 1.0f), upright); }

float Slider::fitted(float number) const {
    if (whole) number = std::round(number);
    return std::clamp(number, std::min(from, to), std::max(from, to));
}

void Slider::set(float to) {
    float before = value;
    setSilently(to);
    if (value != before) onChange(value);
}

void Slider::setSilently(float to) { value = fitted(to); }

void Slider::created() {
    value = fitted(value);
    lateFrame();
}

void Slider::lateFrame() {
    float part = partOf(from, to, value);
    tie(bar, 0, part, upright);
    tie(knob, part, part, upright);
}

void Slider::pointerDown(const Pointer& pointer) {
    Control::pointerDown(pointer);
    follow(pointer);
}

void Slider::drag(const Pointer& pointer) { follow(pointer); }

void Slider::follow(const Pointer& pointer) {
    if (!held()) return;
    const Ref<Object>& frame = knob ? knob->parent() : Ref<Object>(object());
    if (!frame || !frame->rectangle()) return;
    Bounds2D area = frame->rectangle()->area();
    float part =
        (localPoint(*frame, pointer.position) - area.min)[upright] / std::max(area.size()[upright], 1e-3f);
    set(from + (to - from) * std::clamp(part, 0.0f, 1.0f));
}
