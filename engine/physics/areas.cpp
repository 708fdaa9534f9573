/*
 * Each step, an area collects the dynamic bodies touched by its object's colliders, lets its kind
 * act on each and then adds drag. The pushes only pile up in the body until the solver takes them
 * in. SteadyForce collects nothing and pushes the body that getAbove finds.
 */
#include "engine/physics/areas.h"

#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/physics/physics2d.h"

FIELDS_HERE(Area2D)
FIELDS_HERE(PushArea)
FIELDS_HERE(BurstArea)
FIELDS_HERE(WaterArea)
FIELDS_HERE(SteadyForce)
FIELDS_HERE(OneWay)

void Area2D::physicsStep() {
    // Each body is listed once, so one with several colliders in the area isn't pushed several
    // times.
    std::vector<Ref<Body>> inside;
    for (const Ref<Collider>& own : object().getAll<Collider>())
        for (const Ref<Collider>& other : own->touching()) {
            Ref<Body> body = other->bearer().get<Body>();
            if (body && body->type == BodyType::dynamic &&
                std::find(inside.begin(), inside.end(), body) == inside.end())
                inside.push_back(body);
        }
    for (const Ref<Body>& body : inside) {
        act(*body);
        // Times mass, so that light and heavy bodies slow alike: drag 2 at speed 3 gives an
        // acceleration of -6.
        body->addForce(-body->velocity * drag * body->mass);
    }
}

void PushArea::act(Body& body) { body.addForce(flat(object().turn() * deep(force))); }

void BurstArea::act(Body& body) {
    body.addForce(normalized(flat(body.object().position() - object().position())) * force);
}

void WaterArea::act(Body& body) {
    float surface = object().toWorld({0, level, 0}).y, area = 0;
    Vec2 middle{0};
    for (const Collider* collider : physics2D().colliders) {
        if (collider->bearer().get<Body>() != body) continue;
        auto [wet, at] = areaBelow(Physics2D::hullsOf(*collider), surface);
        area += wet;
        middle += at * wet;
    }
    // Pushing at the middle of the wet part also turns a body that floats askew.
    if (area > 0) body.addForceAt(-gravity() * density * area, middle / area);
}

void SteadyForce::physicsStep() {
    if (Ref<Body> body = object().getAbove<Body>()) {
        body->addForce(force + flat(object().turn() * deep(ownForce)));
        body->addTorque(torque);
    }
}
