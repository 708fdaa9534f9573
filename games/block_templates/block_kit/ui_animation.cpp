/*
 * Moves one property of an object over time. The makers fill in an animation component, Play()
 * checks its target and fixes its start, and frame() then counts down the delay, adds up the time
 * and has apply() write the value until the duration is reached. At the end it either plays again
 * as a loop or tells its listeners. The text swaps, the shake, pulse and twist effects and the
 * progress bar are all built from such animations.
 */
#include "games/block_templates/block_kit/ui_animation.h"

namespace block_templates {
namespace {
using Animation = BlockPuzzleUIAnimation;

// Works on a copy with one axis changed, so animations of the other axes on the same object don't
// undo each other.
template <class Vector>
Vector withPart(Vector vector, int axis, float value) {
    vector[axis] = value;
    return vector;
}
}  // namespace

// ---- Making

Animation& Animation::CreateUIAnimation(Object& on, Type type, float duration, bool useCurrentFrom) {
    // Two animations of one property would write over each other in each frame, so the one already
    // there is filled in anew.
    Ref<Animation> running = GetAnimation(on, type);
    Animation& animation = running ? *running : on.add<Animation>();
    animation.type = type;
    animation.duration = duration;
    animation.useCurrentFrom = useCurrentFrom;
    // Animations made in code remove themselves at the end, while the field's default keeps those
    // that were set up by hand.
    animation.destroyOnFinish = true;
    return animation;
}

Animation& Animation::CreateAnimation(Type type, Object& on, From from, float to, float duration) {
    // No start value means that Play() reads it from the object; fromValue then keeps whatever it
    // held until that moment.
    Animation& animation = CreateUIAnimation(on, type, duration, !from);
    if (from) animation.fromValue = *from;
    animation.toValue = to;
    return animation;
}

Animation& Animation::Color(Object& on, std::optional<::Color> from, ::Color to, float duration) {
    Animation& animation = CreateUIAnimation(on, Type::Color, duration, !from);
    if (from) animation.fromColor = *from;
    animation.toColor = to;
    return animation;
}

Animation& Animation::PositionX(Object& on, From from, float to, float duration) {
    return CreateAnimation(Type::PositionX, on, from, to, duration);
}
Animation& Animation::PositionY(Object& on, From from, float to, float duration) {
    return CreateAnimation(Type::PositionY, on, from, to, duration);
}
Animation& Animation::ScaleX(Object& on, From from, float to, float duration) {
    return CreateAnimation(Type::ScaleX, on, from, to, duration);
}
Animation& Animation::ScaleY(Object& on, From from, float to, float duration) {
    return CreateAnimation(Type::ScaleY, on, from, to, duration);
}
Animation& Animation::RotationZ(Object& on, From from, float to, float duration) {
    return CreateAnimation(Type::RotationZ, on, from, to, duration);
}
Animation& Animation::Width(Object& on, From from, float to, float duration) {
    return CreateAnimation(Type::Width, on, from, to, duration);
}
Animation& Animation::Height(Object& on, From from, float to, float duration) {
    return CreateAnimation(Type::Height, on, from, to, duration);
}
Animation& Animation::Alpha(Object& on, From from, float to, float duration) {
    return CreateAnimation(Type::Alpha, on, from, to, duration);
}

// Leaving out the curve replaces an earlier one with an empty curve, which matters only for the
// Custom style.
Animation& Animation::styled(Style chosen, const KeyCurve& custom) {
    style = chosen;
    curve = custom;
    return *this;
}

Animation& Animation::atOnce() {
    startOnFirstFrame = true;
    return *this;
}

// ---- Playing

const char* Animation::missingTarget() const {
    // Gives the name of what the object lacks, or null when it can be played. readStart() and
    // apply() use these parts without checking, so Play() has to ask here first.
    if (type == Type::Color) return get<Graphic>() ? nullptr : "Graphic";
    if (type == Type::Alpha) return get<OpacityGroup>() ? nullptr : "OpacityGroup";
    // Scale and rotation belong to the object itself and need no further part.
    const bool posed = type == Type::ScaleX || type == Type::ScaleY || type == Type::RotationZ;
    return posed || object().rectangle() ? nullptr : "Rectangle";
}

// Runs when playing begins, not when the animation is made, so changes to the object in between
// still count.
void Animation::readStart() {
    const Object& own = object();
    switch (type) {
        case Type::PositionX:
            fromValue = own.rectangle()->anchoredPosition().x;
            break;
        case Type::PositionY:
            fromValue = own.rectangle()->anchoredPosition().y;
            break;
        case Type::ScaleX:
            fromValue = own.localScale().x;
            break;
        case Type::ScaleY:
            fromValue = own.localScale().y;
            break;
        case Type::RotationZ:
            fromValue = own.localAngles().z;
            break;
        case Type::Width:
            fromValue = own.rectangle()->sizeDelta().x;
            break;
        case Type::Height:
            fromValue = own.rectangle()->sizeDelta().y;
            break;
        case Type::Color:
            fromColor = get<Graphic>()->color;
            break;
        case Type::Alpha:
            fromValue = get<OpacityGroup>()->alpha;
            break;
    }
}

void Animation::apply(float time) {
    // A duration of 0 would divide by zero and goes straight to the end instead. Time past the end
    // is cut off, so the last frame lands on the end of the path however long it was.
    float part = duration > 0 ? std::min(time, duration) / duration : 1;
    if (style == Style::EaseIn) part = ease(Ease::InCubic, part);
    else if (style == Style::EaseOut) part = ease(Ease::OutCubic, part);
    else if (style == Style::Custom) part = curve.at(part);
    // From 0 to 200 over 0.5 seconds, a time of 0.25 gives part 0.5 and value 100; EaseOut makes
    // the part 0.875 and the value 175, EaseIn 0.125 and 25.
    const float value = fromValue + (toValue - fromValue) * part;

    Object& own = object();
    Rectangle* area = own.rectangle();
    switch (type) {
        case Type::PositionX:
            area->setAnchoredPosition(withPart(area->anchoredPosition(), 0, value));
            break;
        case Type::PositionY:
            area->setAnchoredPosition(withPart(area->anchoredPosition(), 1, value));
            break;
        case Type::ScaleX:
            own.setLocalScale(withPart(own.localScale(), 0, value));
            break;
        case Type::ScaleY:
            own.setLocalScale(withPart(own.localScale(), 1, value));
            break;
        case Type::RotationZ:
            own.setLocalAngles(withPart(own.localAngles(), 2, value));
            break;
        case Type::Width:
            area->setSizeDelta(withPart(area->sizeDelta(), 0, value));
            break;
        case Type::Height:
            area->setSizeDelta(withPart(area->sizeDelta(), 1, value));
            break;
        case Type::Color:
            get<Graphic>()->color = mix(fromColor, toColor, part);
            break;
        case Type::Alpha:
            get<OpacityGroup>()->alpha = value;
            break;
    }
}

void Animation::Play() {
    if (const char* missing = missingTarget())
        return logError("[UIAnimation] Can't play {0} on {1}: it has no {2}", enumNames<Type>[int(type)],
                        object().name, missing);
    // The start must be read before apply(0) writes it back, or an old fromValue would show.
    if (useCurrentFrom) readStart();
    if (startOnFirstFrame) apply(0);
    elapsedTime = 0;
    delayLeft = startDelay;
    // With a delay this stays false, and frame() sets it once the delay has run out.
    isPlaying = startDelay <= 0;
}

// The property stays where it is, halfway or not, and no listener is told.
void Animation::Stop() {
    isPlaying = false;
    delayLeft = 0;
}

void Animation::started() {
    if (playOnStart) Play();
}

void Animation::frame() {
    if (delayLeft > 0) {
        delayLeft -= frameTime();
        isPlaying = delayLeft <= 0;
        // The frame that ends the delay doesn't move anything yet; elapsed time counts from the
        // next one.
        return;
    }
    if (!isPlaying) return;
    elapsedTime += frameTime();
    apply(elapsedTime);
    if (elapsedTime < duration) return;

    isPlaying = false;
    if (loopType == LoopType::Reverse) {
        // The swapped ends now describe the way back, so Play() must not read the start from the
        // object. A path from 0 to 1 becomes 1 to 0, then 0 to 1 again.
        useCurrentFrom = false;
        std::swap(fromValue, toValue);
        std::swap(fromColor, toColor);
    }
    // Going through Play() means that startDelay is waited for again before each pass.
    if (loopType != LoopType::None) return Play();
    if (destroyOnFinish) DestroyAnimation();
    OnAnimationFinished(object());
}

Wait Animation::finished() {
    // During the delay isPlaying is still false, so delayLeft has to be asked too. The Ref lets
    // the wait outlive the animation, and a loop ends it only by being stopped or destroyed.
    return until(
        [self = Ref<Animation>(this)] { return !self || (!self->isPlaying && self->delayLeft <= 0); });
}

void Animation::DestroyAnimation() {
    Stop();
    destroy(Ref<Component>(this));
}

// ---- All of one object

void Animation::DestroyAllAnimations(Object& on) {
    for (auto& animation : on.getAll<Animation>()) animation->DestroyAnimation();
}

void Animation::PlayAllById(Object& on, const std::string& id) {
    for (auto& animation : GetAnimationsById(on, id)) animation->Play();
}

void Animation::StopAllById(Object& on, const std::string& id) {
    for (auto& animation : GetAnimationsById(on, id)) animation->Stop();
}

Ref<Animation> Animation::GetAnimation(Object& on, Type type) {
    for (auto& animation : on.getAll<Animation>())
        if (animation->type == type) return animation;
    return {};
}

std::vector<Ref<Animation>> Animation::GetAnimationsById(Object& on, const std::string& id) {
    std::vector<Ref<Animation>> found = on.getAll<Animation>();
    std::erase_if(found, [&](auto& animation) { return animation->id != id; });
    return found;
}

// Each half takes half of the duration: with 0.5 seconds, the change comes after about 0.25, when
// nothing can be seen. The fade begins from full opacity, whatever alpha the graphic had.
void Animation::swap(Graphic& graphic, float duration, std::function<void()> change) {
    const ::Color seen = graphic.color.withAlpha(1), unseen = graphic.color.withAlpha(0);
    Animation& out = Color(graphic.object(), seen, unseen, duration / 2).styled(Style::EaseOut);
    out.OnAnimationFinished.add(graphic, [=](Object& faded) {
        change();
        Color(faded, unseen, seen, duration / 2).styled(Style::EaseOut).Play();
    });
    out.Play();
}

void Animation::SwapText(Text& uiText, std::string text, float duration) {
    // The text is copied because it is used only after the first half, when the caller's string
    // may be gone.
    swap(uiText, duration, [&uiText, text] { uiText.text = text; });
}

void Animation::SwapImage(Image& uiImage, Picture sprite, float duration) {
    swap(uiImage, duration, [&uiImage, sprite] { uiImage.picture = sprite; });
}

// ---- Groups and effects

void setVisible(Object& object, bool visible) {
    OpacityGroup& group = groupOf(object);
    group.alpha = visible ? 1 : 0;
    group.usable = group.touchable = visible;
}

void BlockPuzzleUIBehaviour::Shake(float origX, int shakeAmount, float shakeForce, float shakeAnimDuration) {
    // A second run would fight the first over the same property. The caller gives the place of
    // rest, since one read in the middle of a shake would be off.
    shakeRoutine.stop();
    shakeRoutine = StartShake(origX, shakeAmount, shakeForce, shakeAnimDuration);
}

void BlockPuzzleUIBehaviour::Pulse(Vec2 origScale, int pulseAmount, float pulseForce,
                                   float pulseAnimDuration) {
    pulseRoutine.stop();
    pulseRoutine = StartPulse(origScale, pulseAmount, pulseForce, pulseAnimDuration);
}

void BlockPuzzleUIBehaviour::Twist(int twistAmount, float twistForce, float twistAnimDuration) {
    twistRoutine.stop();
    twistRoutine = StartTwist(twistAmount, twistForce, twistAnimDuration);
}

Routine BlockPuzzleUIBehaviour::StartShake(float origX, int amount, float force, float stepTime) {
    for (int step = 0; step < amount; step++) {
        // From 100 with force 10 and amount 3, it goes to 90, 110 and 90, and the line after the
        // loop brings it back to 100: four steps of time in all.
        Animation::PositionX(object(), {}, origX + (step % 2 ? force : -force), stepTime).Play();
        co_await seconds(stepTime);
    }
    Animation::PositionX(object(), {}, origX, stepTime).Play();
}

Routine BlockPuzzleUIBehaviour::StartPulse(Vec2 origScale, int amount, float force, float pulseTime) {
    // Each pulse is two halves, out and back. With amount 2 and force 1.1 the scale goes to 1.1,
    // 1, 1.1 and 1 times the original, so the last half ends at rest.
    for (int half = 0; half < amount * 2; half++) {
        const Vec2 goal = half % 2 ? origScale : origScale * force;
        Animation::ScaleX(object(), {}, goal.x, pulseTime / 2).Play();
        Animation::ScaleY(object(), {}, goal.y, pulseTime / 2).Play();
        co_await seconds(pulseTime / 2);
    }
}

Routine BlockPuzzleUIBehaviour::StartTwist(int amount, float force, float stepTime) {
    // This half swing comes before the counted ones. With force 10 and amount 3, the angle goes
    // from 0 to -10, then to 10, -10 and 10, and at last to 0.
    Animation::RotationZ(object(), 0, -force, stepTime).Play();
    co_await seconds(stepTime);
    float target = force;
    for (int step = 0; step < amount; step++) {
        target = step % 2 ? -force : force;
        // Start and end are both given, so each swing has the full width even if the last one fell
        // a little short.
        Animation::RotationZ(object(), -target, target, stepTime).Play();
        co_await seconds(stepTime);
    }
    Animation::RotationZ(object(), target, 0, stepTime).Play();
}

// ---- The bar

float BlockPuzzleProgressBar::GetBarWidth(float progress) const {
    // With a minimum of 60 and an area 300 wide, progress 0 gives 60, 0.5 gives 180 and 1 gives
    // 300. Progress isn't clamped, so callers must keep it from 0 to 1.
    return minSize + (barFillArea->width() - minSize) * progress;
}

void BlockPuzzleProgressBar::SetProgress(float progress) {
    Animation::DestroyAllAnimations(bar->object());
    bar->setWidth(GetBarWidth(progress));  // a reused list item never shows its former value
    setProgress = progress;
    // The area's width may still change with the layout, so the bar is measured again at the end
    // of the frame.
    setOnUpdate = true;
}

void BlockPuzzleProgressBar::lateFrame() {
    // Clearing the flag here starts one routine for each request, not one in every frame.
    if (std::exchange(setOnUpdate, false)) setting = setWhenLaidOut();
}

Routine BlockPuzzleProgressBar::setWhenLaidOut() {
    co_await frameEnd();
    bar->setWidth(GetBarWidth(setProgress));
}

void BlockPuzzleProgressBar::SetProgressAnimated(float fromProgress, float toProgress, float animDuration,
                                                 float startDelay) {
    // Both the request and a routine already waiting must go, or the late setting would overwrite
    // the growth with the older progress.
    setOnUpdate = false;
    setting.stop();
    Animation::DestroyAllAnimations(bar->object());
    // The bar shows this width during the delay, and Play() reads it as the start of the growth.
    bar->setWidth(GetBarWidth(fromProgress));
    Animation& growth = Animation::Width(bar->object(), {}, GetBarWidth(toProgress), animDuration);
    growth.startDelay = startDelay;
    growth.Play();
}

}  // namespace block_templates
