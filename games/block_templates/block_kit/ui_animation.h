#pragma once
// One property of a UI object on its way from one value to another.
//
//     BlockPuzzleUIAnimation::Alpha(*panel, 0, 1, 0.3f).styled(Style::EaseOut).atOnce().Play();
//     auto& slide = BlockPuzzleUIAnimation::PositionX(*list, {}, 0, 0.5f);   // {}: from where it stands
//     slide.OnAnimationFinished.add(*this, [this](Object&) { arrived(); });
//     slide.Play();
//
// An object has one animation for each property. Asking for another takes over the one that runs, with its
// style, its delay and its listeners. Unlike a tween it stands still while its object is hidden.
#include "engine/base/json.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/signal.h"
#include "games/kit/group_of.h"

namespace block_templates {

class BlockPuzzleUIAnimation : public Component {
    using Self = BlockPuzzleUIAnimation;
    using From = std::optional<float>;

public:
    enum class Type { PositionX, PositionY, ScaleX, ScaleY, RotationZ, Width, Height, Color, Alpha };
    enum class LoopType { None, Repeat, Reverse };
    enum class Style { Linear, EaseIn, EaseOut, Custom };

    std::string id;
    Type type = Type::PositionX;
    LoopType loopType = LoopType::None;
    Style style = Style::Linear;
    KeyCurve curve;  // of the Custom style
    float duration = 0, startDelay = 0;
    bool startOnFirstFrame = false;  // the start value shows before the delay
    bool useCurrentFrom = false, playOnStart = false, destroyOnFinish = false;
    float fromValue = 0, toValue = 0;
    ::Color fromColor, toColor;
    Signal<Object&> OnAnimationFinished;  // never for a loop

    static Self& PositionX(Object& on, From from, float to, float duration);
    static Self& PositionY(Object& on, From from, float to, float duration);
    static Self& ScaleX(Object& on, From from, float to, float duration);
    static Self& ScaleY(Object& on, From from, float to, float duration);
    static Self& RotationZ(Object& on, From from, float to, float duration);
    static Self& Width(Object& on, From from, float to, float duration);
    static Self& Height(Object& on, From from, float to, float duration);
    static Self& Alpha(Object& on, From from, float to, float duration);  // of its OpacityGroup
    static Self& Color(Object& on, std::optional<::Color> from, ::Color to, float duration);
    static Self& CreateAnimation(Type type, Object& on, From from, float to, float duration);

    Self& styled(Style chosen, const KeyCurve& custom = {});
    Self& atOnce();  // startOnFirstFrame

    void Play();
    void Stop();
    bool IsPlaying() const { return isPlaying; }
    void DestroyAnimation();
    Wait finished();  // for a routine; also over when the animation is stopped or destroyed

    static void DestroyAllAnimations(Object& on);
    static void PlayAllById(Object& on, const std::string& id);
    static void StopAllById(Object& on, const std::string& id);
    static Ref<Self> GetAnimation(Object& on, Type type);
    static std::vector<Ref<Self>> GetAnimationsById(Object& on, const std::string& id);

    // Fades out, changes and fades in again.
    static void SwapText(Text& uiText, std::string text, float duration);
    static void SwapImage(Image& uiImage, Picture sprite, float duration);

    void started() override;
    void frame() override;
    void disabled() override { delayLeft = 0; }
    FIELDS(id, type, loopType, style, curve, duration, startDelay, startOnFirstFrame, useCurrentFrom,
           playOnStart, destroyOnFinish, fromValue, toValue, fromColor, toColor, Play, Stop)

private:
    static Self& CreateUIAnimation(Object& on, Type type, float duration, bool useCurrentFrom);
    static void swap(Graphic& graphic, float duration, std::function<void()> change);
    const char* missingTarget() const;
    void readStart();
    void apply(float time);

    float elapsedTime = 0, delayLeft = 0;
    bool isPlaying = false;
};

using Style = BlockPuzzleUIAnimation::Style;

// Plays it, slowing towards its end.
inline BlockPuzzleUIAnimation& easedOut(BlockPuzzleUIAnimation& animation) {
    animation.styled(Style::EaseOut).Play();
    return animation;
}

void setVisible(Object& object, bool visible);  // by its group: unseen it takes no touches, but runs on

// The base of screens, popups and list items, with three effects in fixed steps.
class BlockPuzzleUIBehaviour : public Component {
public:
    static constexpr bool onRectangle = true;

    OpacityGroup& group() const { return groupOf(object()); }
    Rectangle& rectangle() const { return *object().rectangle(); }

    void Shake(float origX, int shakeAmount, float shakeForce, float shakeAnimDuration);
    void Pulse(Vec2 origScale, int pulseAmount, float pulseForce, float pulseAnimDuration);
    void Twist(int twistAmount, float twistForce, float twistAnimDuration);
    FIELDS()

private:
    Routine StartShake(float origX, int amount, float force, float stepTime);
    Routine StartPulse(Vec2 origScale, int amount, float force, float pulseTime);
    Routine StartTwist(int amount, float force, float stepTime);

    Routine shakeRoutine, pulseRoutine, twistRoutine;
};

class BlockPuzzleProgressBar : public Component {
public:
    Ref<Rectangle> barFillArea, bar;
    float minSize = 60;  // at no progress, so that its round ends keep their shape

    float GetBarWidth(float progress) const;
    void SetProgress(float progress);
    void SetProgressAnimated(float fromProgress, float toProgress, float animDuration, float startDelay);

    void lateFrame() override;
    FIELDS(barFillArea, bar, minSize)

private:
    Routine setWhenLaidOut();

    float setProgress = 0;
    bool setOnUpdate = false;
    Routine setting;
};

}  // namespace block_templates
