#pragma once
#include "engine/physics/body3d.h"

namespace road_runners::coin_hoarder {

// A piece that is its owner's until something throws it off: part of a cart, a coin of the stack, a shard.
// Only then is it a body.
class LoosePiece : public Component {
public:
    Vec3 size{0.5f}, middle{0};

    // Through the next step of physics, so a force acts as long as a torque.
    void throwOff(Vec3 impulse, Vec3 torque = Vec3(0));
    void takeBack();  // it is where it was before, and nothing's body
    bool flies() const { return bool(body); }

    void disabled() override { takeBack(); }
    FIELDS(size, middle)

private:
    Ref<Body3D> body;
    Ref<Component> box;
    Vec3 place{0};
    Quat turn{1, 0, 0, 0};
};

}  // namespace road_runners::coin_hoarder
