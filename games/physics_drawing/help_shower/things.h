#pragma once
// The duck, its tub, and what carries them along.
#include "engine/draw/line.h"
#include "engine/draw/particles.h"
#include "games/physics_drawing/help_shower/primitives.h"

namespace physics_drawing::help_shower {

class HelpShowerDuck : public HelpShowerPrimitives {
public:
    float waterForce = 1;  // upward, for each drop that touches it
    Ref<Collider> triggerColler;
    Ref<Sprite> look;
    Picture happy;

    void bathe(class HelpShowerBathtub& tub);

    void physicsStep() override;
    void contactEnter(const Contact& contact) override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS_OF(HelpShowerPrimitives, waterForce, triggerColler, look, happy)

private:
    void setBuried(bool buried);
    double lastQuack = -10;
};

class HelpShowerBathtub : public HelpShowerPrimitives {
public:
    Ref<Particles> qipao, intowater;  // bubbles and a splash
    Ref<Object> seat;                 // where the duck ends up

    void splash(float x, int drops) const;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS_OF(HelpShowerPrimitives, qipao, intowater, seat)
};

// Blows along its up axis.
class HelpShowerFan : public HelpShowerPrimitives {
public:
    float height = 10, width = 3;        // of its wind
    float MaxForce = 20, MinForce = 20;  // for each unit of mass: at the fan and at the end of its wind
    Ref<Particles> particle;
    Ref<Line> Line_fan;  // shows its wind while a level is built

    void SetParameter(float height, float width, float MaxForce, float MinForce);
    void SetTransform() override;
    void Sleep() override;

    void created() override;
    void physicsStep() override;
    FIELDS_OF(HelpShowerPrimitives, height, width, MaxForce, MinForce, particle, Line_fan)

private:
    void SetParticleRegion();
    void DrawRegion();
};

class HelpShowerConveyor : public HelpShowerPrimitives {
public:
    float power = 1;
    Ref<Sprite> arrow;

    bool IsRight() const { return isRight; }
    void SetIsRight(bool right);
    void SetTransform() override;

    void frame() override;
    FIELDS_OF(HelpShowerPrimitives, power, arrow)

private:
    bool isRight = true;
    float wheels = 0;  // degrees
};

// One of its surfaces, which run opposite ways.
class HelpShowerConveyorCollider : public Component {
public:
    bool Top = true;
    Ref<HelpShowerConveyor> conveyor;

    void contactStay(const Contact& contact) override;
    FIELDS(Top, conveyor)
};

// Whatever enters it comes out of its partner.
class HelpShowerPortal : public HelpShowerPrimitives {
public:
    Ref<HelpShowerPortal> other;
    Ref<Object> point;     // where things come out
    int transferType = 0;  // tells the two ends of a pair apart

    void DeleOther();  // one end alone is of no use

    FIELDS_OF(HelpShowerPrimitives, other, point, transferType)
};

class HelpShowerPortalTransfer : public Component {
public:
    Ref<HelpShowerPortal> portal;

    void overlapEnter(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    FIELDS(portal)
};

}  // namespace physics_drawing::help_shower
