#pragma once
// A plane with two numbers on either wing, the boxes that bear them, and what makes it look airborne.
#include <optional>

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/signal.h"
#include "games/math/plane_arithmetic/equations.h"

namespace math::plane_arithmetic {

class AirNumberBox : public Component {
public:
    Ref<Text> _text;
    Ref<Object> placeholder;  // its place in the tray's row, hidden while it is away
    Ref<Object> Target;       // what it glides to; none while it is carried
    Ref<Object> liftedFrom;   // what it lay on before

    int Value() const { return _value; }
    void SetValue(int value);

    void frame() override;
    FIELDS(_text)

private:
    int _value = 0;
};

class AirNumberBoxSlot : public Component {
public:
    Ref<Object> _boxParent;
    Ref<Text> label;  // a question mark, under the box
    Signal<> ValueAssigned;

    Ref<AirNumberBox> Value() const { return _value; }
    void SetValue(Ref<AirNumberBox> box);
    FIELDS(_boxParent, label)

private:
    Ref<AirNumberBox> _value;
};

struct MathOperationSpritePair {
    AirMathOperations Operation = AirMathOperations::ADDITION;
    Picture Sprite;
    RECORD(Operation, Sprite)
};

class AirPlane : public Component {
public:
    std::vector<Ref<AirNumberBoxSlot>> Slots;  // two for the left equation, two for the right one
    Ref<Image> _leftEquationOperationImage, _rightEquationOperationImage;
    std::vector<MathOperationSpritePair> _map;
    Ref<Object> equalSign, stars;

    void SetOperation(AirMathOperations operation);
    bool full() const;
    AirEquation equation(int wing, AirMathOperations operation) const;  // of a full plane; 0 is the left wing
    void showSolved();
    FIELDS(Slots, _leftEquationOperationImage, _rightEquationOperationImage, _map, equalSign, stars)
};

// Rocks about z, around an angle that others may change.
class AirSwayer : public Component {
public:
    float _strength = 1, Offset = 0;  // degrees

    void started() override;
    void frame() override;
    FIELDS(_strength, Offset)

private:
    float _randomOffset = 0;
};

class AirSpinner : public Component {
public:
    float _spinStrength = 15;  // degrees a second, about z

    void frame() override;
    FIELDS(_spinStrength)
};

// The left wing's numbers and boxes less the right wing's.
struct AirWeightPair {
    int weight = 0, count = 0;

    float lean() const;  // degrees; above 0 the left wing hangs down
};

// Leans its plane like a pair of scales. It weighs the plain sums, whatever the operation.
class AirPlaneWeightManager : public Component {
public:
    Ref<AirPlane> _plane;

    void created() override;
    void frame() override;
    FIELDS(_plane)

private:
    static AirWeightPair CheckWeight(const AirNumberBoxSlot& slot, AirWeightPair pair, bool subtract);
    void weigh();

    Ref<AirSwayer> _swayer;
    float _targetOffset = 0;
};

// Glides the row of planes sideways.
class AirPanBehaviour : public Component {
public:
    void SetTarget(Vec3 target) { _target = target; }
    void frame() override;
    FIELDS()

private:
    std::optional<Vec3> _target;
};

}  // namespace math::plane_arithmetic
