#include "games/sorting/arrow_rush/arrow.h"

#include "games/sorting/arrow_rush/helper.h"

namespace sorting::arrow_rush {
namespace {
constexpr float leastRise = 4, riseSpeed = 3.5f;
constexpr float spinSpeed = 180;  // degrees a second
}  // namespace

Ref<ArrowRushArrowColor> showOnly(const std::vector<Ref<ArrowRushArrowColor>>& models, int colIndex) {
    Ref<ArrowRushArrowColor> chosen;
    for (auto& model : models)
        if (model->colIndex == colIndex) chosen = model;
    for (auto& model : models) model->object().setOn(model == chosen);
    return chosen;
}

void ArrowRushArrowAnim::ShowItem(float delayTimer) {
    stopRoutines();
    appear(delayTimer);
}

Routine ArrowRushArrowAnim::appear(float delay) {
    object().setLocalScale(0);
    if (delay > 0) co_await seconds(delay);
    object().setLocalScale(1);
    const Vec3 start(0, -(leastRise + randomFloat()), 0);
    for (float t = 0; t < 1; t += riseSpeed * frameTime()) {
        object().setLocalPosition(start * std::pow(1 - t, 0.9f));
        co_await nextFrame();
    }
    object().setLocalPosition(Vec3(0));
}

void ArrowRushArrowAnim::ResetMe() {
    object().setLocalPosition(Vec3(0));
    object().setLocalScale(1);
    object().setLocalAngles(Vec3(0));
}

void ArrowRushShovelRotAnim::enabled() {
    _timer = 0;
    _timeOffset = randomFloat(0, 100);
    _stopped = false;
}

void ArrowRushShovelRotAnim::frame() {
    using namespace ArrowRushHelper;
    Vec3 angles = object().localAngles();
    if (_stopped) {
        if (!same(angles, Vec3(0)))
            object().setLocalAngles(mix(GetNegativeAngle(angles), Vec3(0), closing(0.1f)));
        return;
    }
    angles.y = _timeOffset + _timer * spinSpeed;
    object().setLocalAngles(angles);
    _timer += frameTime();
}

void ArrowRushArrow::ShowColor(int colIndex) {
    ResetPos();
    _arrowCol = showOnly(arrowCols, colIndex);
}

void ArrowRushArrow::ResetPos() {
    animHandler->ResetMe();
    object().setLocalPosition(Vec3(0));
}

}  // namespace sorting::arrow_rush
