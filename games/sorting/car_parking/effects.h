#pragma once
// Fades, the hand of the first levels, and the end of short effects.
#include "games/kit/hint_hand.h"

namespace sorting::car_parking {

// Slow at both ends.
struct CarParkingMMFade {
    static Tween FadeCanvasGroup(OpacityGroup& target, float duration, float targetAlpha) {
        return change(target, target.alpha, targetAlpha, duration).ease(KeyCurve{{{0, 0}, {1, 1}}});
    }

    // An image, text, sprite or tile map. Only the opacity takes time.
    template <class Colored>
    static Tween Fade(Colored& target, float duration, Color color) {
        target.color = color.withAlpha(target.color.a);
        return change(target, target.color.a, color.a, duration).ease(KeyCurve{{{0, 0}, {1, 1}}});
    }
};

// A level begins behind it.
class CarParkingBlackScreenUI : public Component {
public:
    void Hide(float timer);
    void Show(float timer, Color color = Color::black);

    void started() override;
    FIELDS()

private:
    void fade(float from, float to, float timer);
};

class CarParkingHandTutorial : public Component {
public:
    static inline Ref<CarParkingHandTutorial> Instance;

    Ref<HintHand> handObj;
    Ref<Object> posA, posB;
    float speed = 10, smooth = 0.1f;

    void StopAll() { handObj->hide(); }

    void started() override;
    FIELDS(handObj, posA, posB, speed, smooth)
};

class CarParkingAutoDestroy : public Component {
public:
    float destroyDelay = 0.5f;

    void started() override { destroyAfter(object(), destroyDelay); }
    FIELDS(destroyDelay)
};

// Goes with the last of its particles.
class CarParkingParticleDestroy : public Component {
public:
    void frame() override;
    FIELDS()
};

}  // namespace sorting::car_parking
