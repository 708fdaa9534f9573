#include "games/math/plane_arithmetic/plane.h"

#include <algorithm>
#include <numbers>

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "engine/world/time.h"
#include "engine/world/tween.h"

namespace math::plane_arithmetic {
namespace {
constexpr float boxGlide = 10, panGlide = 5, leanGlide = 1;  // parts of the way that is left, each second
constexpr float leanStep = 10;                               // degrees
constexpr size_t slotsOfAWing = 2;
}  // namespace

// ---- Boxes and slots

void AirNumberBox::SetValue(int value) { _text->text = toText(_value = value); }

void AirNumberBox::frame() {
    if (Target) object().setPosition(mix(object().position(), Target->position(), boxGlide * frameTime()));
}

void AirNumberBoxSlot::SetValue(Ref<AirNumberBox> box) {
    _value = box;
    if (box) {
        box->object().setParent(_boxParent);
        box->object().setLocalAngles(Vec3(0));
    }
    ValueAssigned();
}

// ---- The plane

void AirPlane::SetOperation(AirMathOperations operation) {
    const auto pair = std::ranges::find(_map, operation, &MathOperationSpritePair::Operation);
    if (pair == _map.end()) throw std::out_of_range("The plane has no sign for this operation.");
    _leftEquationOperationImage->picture = _rightEquationOperationImage->picture = pair->Sprite;
}

bool AirPlane::full() const {
    return std::ranges::all_of(Slots, [](auto& slot) { return bool(slot->Value()); });
}

AirEquation AirPlane::equation(int wing, AirMathOperations operation) const {
    const size_t first = wing * slotsOfAWing;
    return {Slots[first]->Value()->Value(), Slots[first + 1]->Value()->Value(), operation};
}

// The boxes go with their round, so the plane keeps their numbers for the child to see as it flies off.
void AirPlane::showSolved() {
    for (auto& slot : Slots) {
        slot->label->text = slot->Value()->_text->text;
        slot->label->color = slot->Value()->_text->color;
    }
    stars->setOn(true);
    punchScale(*equalSign, Vec3(0.3f), 0.4f, 5);
}

// ---- In the air

void AirSwayer::started() { _randomOffset = randomFloat(0, 2 * std::numbers::pi_v<float>); }

void AirSwayer::frame() {
    object().setAngles({0, 0, Offset + _strength * float(std::sin(gameTime() + _randomOffset))});
}

void AirSpinner::frame() { object().rotate({0, 0, _spinStrength * frameTime()}); }

float AirWeightPair::lean() const {
    if (weight == 0) return 0;
    if (count != 0) return leanStep * float(count);
    return weight > 0 ? leanStep : -leanStep;
}

void AirPlaneWeightManager::created() {
    _swayer = get<AirSwayer>();
    _targetOffset = _swayer->Offset;
    for (auto& slot : _plane->Slots) slot->ValueAssigned.add(*this, [this] { weigh(); });
}

AirWeightPair AirPlaneWeightManager::CheckWeight(const AirNumberBoxSlot& slot, AirWeightPair pair,
                                                 bool subtract) {
    if (!slot.Value()) return pair;
    const int sign = subtract ? -1 : 1;
    return {pair.weight + sign * slot.Value()->Value(), pair.count + sign};
}

void AirPlaneWeightManager::weigh() {
    AirWeightPair pair;
    for (size_t i = 0; i < _plane->Slots.size(); i++)
        pair = CheckWeight(*_plane->Slots[i], pair, i >= slotsOfAWing);
    _targetOffset = pair.lean();
}

void AirPlaneWeightManager::frame() {
    _swayer->Offset = mix(_swayer->Offset, _targetOffset, leanGlide * frameTime());
}

void AirPanBehaviour::frame() {
    if (_target) object().setLocalPosition(mix(object().localPosition(), *_target, panGlide * frameTime()));
}

}  // namespace math::plane_arithmetic
