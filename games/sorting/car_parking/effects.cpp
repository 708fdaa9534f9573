#include "games/sorting/car_parking/effects.h"

#include "engine/draw/particles.h"

namespace sorting::car_parking {
namespace {
constexpr float openingTime = 0.6f;
constexpr float handBackFaster = 3;
}  // namespace

void CarParkingBlackScreenUI::started() { Hide(openingTime); }

void CarParkingBlackScreenUI::Hide(float timer) { fade(1, 0, timer); }

void CarParkingBlackScreenUI::Show(float timer, Color color) {
    get<Image>()->color = color;
    fade(0, 1, timer);
}

void CarParkingBlackScreenUI::fade(float from, float to, float timer) {
    OpacityGroup& canvas = *get<OpacityGroup>();
    endTweens(canvas);
    canvas.alpha = from;
    // A pause in the first moment must not leave the screen dark.
    CarParkingMMFade::FadeCanvasGroup(canvas, timer, to).unscaled();
}

void CarParkingHandTutorial::started() {
    Instance = *this;
    handObj->slowing = speed * smooth;
    handObj->backFaster = handBackFaster;
    handObj->slide(*posA, *posB);
}

void CarParkingParticleDestroy::frame() {
    if (!get<Particles>()->alive()) destroy(Ref<Object>(object()));
}

}  // namespace sorting::car_parking
