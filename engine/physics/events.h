#pragma once
// What colliders tell the components of their own object and of the object whose body they belong to.
#include "engine/base/math.h"

class Object;
class AnyCollider;

// Two colliders share a place, and at least one of them is a trigger.
struct Overlap {
    Object& other;          // the other collider's object; collider.bearer() is the one with its body
    AnyCollider& collider;  // the other one
    AnyCollider& mine;
};

// Two solid colliders touch, at least one of them on a dynamic body.
struct Contact : Overlap {
    Vec3 point{0};      // the first of them
    int points = 0;     // none when the contact ends
    Vec3 normal{0};     // out of the other's surface, towards me
    Vec3 velocity{0};   // of the other as seen from me, before they pushed each other
    float impulse = 0;  // size of that push
};
