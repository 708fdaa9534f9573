#include "engine/physics/areas.h"

#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/physics/plane.h"

void Area2D::physicsStep() {
    std::vector<Ref<Body>> inside;
    for (const Ref<Collider>& own : object().getAll<Collider>())
        for (const Ref<Collider>& other : own->touching()) {
            Ref<Body> body = other->bearer().get<Body>();
            if (body && body->type == BodyType::dynamic && std::find(inside.begin(), inside.end(), body) == inside.end())
                inside.push_back(body);
        }
    for (const Ref<Body>& body : inside) {
        act(*body);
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
    for (const Collider* collider : plane().colliders) {
        if (collider->bearer().get<Body>() != body) continue;
        auto [wet, at] = areaBelow(Plane::hullsOf(*collider), surface);
        area += wet;
        middle += at * wet;
    }
    if (area > 0) body.addForceAt(-gravity() * density * area, middle / area);
}

void SteadyForce::physicsStep() {
    if (Ref<Body> body = object().getAbove<Body>()) {
        body->addForce(force + flat(object().turn() * deep(ownForce)));
        body->addTorque(torque);
    }
}
