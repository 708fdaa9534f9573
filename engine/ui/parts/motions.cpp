/*
 * Moves and scales objects and swaps their pictures. PopIn and HopOnChange start tweens and leave
 * the motion to them; Sway, ButtonLook and SwitchLook work out their state in each lateFrame().
 * PopIn and Sway keep the scale from their creation, so repeated motions don't add up.
 */
#include "engine/ui/parts/motions.h"

#include "engine/ui/toggle.h"

namespace {
constexpr float smallest = 0.7f;  // where popping in begins
constexpr float slideTime = 0.06f;
}  // namespace

// A growth still running from the last showing would fight the new one over the scale, so it ends
// first.
void PopIn::enabled() {
    endTweens(*this);
    object().setLocalScale(rest * smallest);
    count(*this, smallest, 1, time, [this](float size) { object().setLocalScale(rest * size); })
        .ease(Ease::OutBack)
        .delay(delay)
        .unscaled();
}

void HopOnChange::lateFrame() {
    if (!text || text->text == last) return;
    last = text->text;
    hop();
}

void HopOnChange::hop() {
    if (!hasTweens(object())) punchScale(object(), Vec3(height, height, 0), 0.35f, 4, 0.5f);
}

void Sway::created() {
    restScale = object().localScale();
    restTurn = object().localAngles().z;
    start = realTime();
}

void Sway::lateFrame() {
    // Runs between -1 and 1 and starts at 0; with size 0.02 its peak makes the object 1.02 times
    // as high and 0.99 times as wide.
    float wave = std::sin(float(std::fmod((realTime() - start) / std::max(time, 0.1f), 1)) * 2 * pi);
    if (size != 0) object().setLocalScale(restScale * Vec3(1 - wave * size * 0.5f, 1 + wave * size, 1));
    if (turn != 0) object().setLocalAngles({0, 0, restTurn + wave * turn});
    if (way != Vec2(0)) {
        Vec2 now = way * wave;
        // Adds only the difference to the last frame, so others may move the object meanwhile.
        object().setLocalPosition(object().localPosition() + deep(now - moved));
        moved = now;
    }
}

void ButtonLook::lateFrame() {
    Ref<Control> control = get<Control>();
    if (!face || !control) return;
    bool usable = control->canUse();
    face->picture = !usable && unusable ? unusable : control->sunk() && down ? down : up;
    if (sunk != control->sunk()) {
        sunk = !sunk;
        Rectangle& rectangle = *face->object().rectangle();
        rectangle.setAnchoredPosition(rectangle.anchoredPosition() + Vec2(0, sunk ? -depth : depth));
    }
    if (usable != wasUsable) setUsable(usable);
}

// Must run only on a change: a second call with false would store unusableText as the normal
// colour.
void ButtonLook::setUsable(bool usable) {
    wasUsable = usable;
    for (Object* sign : face->object().childList()) {
        if (Ref<OpacityGroup> group = sign->get<OpacityGroup>()) group->alpha = usable ? 1 : unusableAlpha;
        Ref<Text> label = sign->get<Text>();
        if (!label) continue;
        if (!usable) text = label->color, shade = label->shadowColor;
        label->color = usable ? text : unusableText;
        label->shadowColor = usable ? shade : Color::clear;
    }
}

// A frame of 0.03 seconds covers half of what is left; the limit of 1 keeps long frames from
// overshooting.
void SwitchLook::lateFrame() { show(std::min(frameTimeReal() / slideTime, 1.0f)); }

void SwitchLook::show(float part) {
    Ref<Toggle> toggle = get<Toggle>();
    if (!toggle) return;
    place += ((toggle->checked ? 1.0f : 0.0f) - place) * part;
    if (track) track->picture = toggle->checked ? pictureOn : pictureOff;
    if (!knob || !knob->rectangle()) return;
    Rectangle& rectangle = *knob->rectangle();
    if (rectangle.anchorMin().x != place) rectangle.setAnchors({place, 0.5f}, {place, 0.5f});
}
