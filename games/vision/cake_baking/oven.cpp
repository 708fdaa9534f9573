#include "games/vision/cake_baking/oven.h"

#include "engine/base/format.h"
#include "games/kit/draggable.h"
#include "games/kit/glasses.h"

namespace vision::cake_baking {

namespace {
constexpr int lowestHeat = 160, heatStep = 5, heats = 5;
constexpr int shortestTime = 40, minutesStep = 5, times = 4;
constexpr int tooHot = 1000;
constexpr float dialStep = 30;  // degrees
constexpr float slideSeconds = 0.25f, bakeSeconds = 2;
constexpr float risesBy = 1.15f;

std::string heatText(int degrees) { return formatText("{0}°C", degrees); }
}  // namespace

void BackCakeMoveCake::started() {
    const auto colors = eyeColorPair();
    get<Image>()->color = colors[0];
    stove->color = colors[1];
    get<Draggable>()->targets = {targetPosition};
    get<Draggable>()->onEnter.add(*this, [this](Ref<Object>) { arrive(); });
}

void BackCakeMoveCake::arrive() {
    get<Draggable>()->stay();
    get<Draggable>()->usable = false;
    moveTo(object(), targetPosition->position(), slideSeconds).ease(Ease::OutQuad);
    playOnce(arrivalSound);
    Next->setOn(true);
}

void Oven::started() {
    const auto colors = eyeColorPair();
    Temperature->color = Time->color = stove->color = colors[0];
    Value->color = TimePointer->color = cake->color = colors[1];
    RandomTemperatureAndTime();
}

void Oven::RandomTemperatureAndTime() {
    _temperature = lowestHeat + heatStep * randomInt(0, heats);
    _time = shortestTime + minutesStep * randomInt(0, times);
    Temperature->text = heatText(_temperature);
    Time->text = formatText("{0}分钟", _time);
}

void Oven::ButtonTemChick(int digit) {
    if (const int degrees = _valueTem * 10 + digit; degrees < tooHot) enter(degrees);
}

void Oven::enter(int degrees) {
    _valueTem = degrees;
    Value->text = heatText(degrees);
}

void Oven::ButtonTimeChick(int position) {
    _valueTime = position * minutesStep;
    turnTo(TimePointer->object(), Vec3(0, 0, -dialStep * float(position)), slideSeconds)
        .ease(Ease::OutQuad)
        .alone();
}

void Oven::ButtonCheckOK() {
    if (Manager->IsPause()) return;
    controls->setOn(false);
    baking->setOn(true);
    playOnce(startSound);
    scaleTo(cake->object(), risesBy, bakeSeconds);
    Manager->round.add(
        after(bakeSeconds, [this] { Manager->end(0, _valueTem == _temperature && _valueTime == _time); }));
}

}  // namespace vision::cake_baking
