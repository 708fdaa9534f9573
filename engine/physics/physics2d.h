#pragma once
// All colliders and bodies of the plane. For engine/physics alone.
#include <box2d/box2d.h>

#include <unordered_map>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/collider_group.h"
#include "engine/physics/joints.h"
#include "engine/physics/touches.h"

// How an object's plane lies in the world.
struct Placing2D {
    Vec2 x, y, at;
    Vec2 operator()(Vec2 p) const { return at + x * p.x + y * p.y; }
    Vec2 stretch() const { return {glm::length(x), glm::length(y)}; }
    bool mirrored() const { return x.x * y.y < x.y * y.x; }
};

// One solver. Handlers never run inside its step, so bodies and fixtures may come and go at any other time.
class Solver2D : b2ContactListener, b2DestructionListener {
public:
    explicit Solver2D(float unit);

    void place(Body& body);  // makes it, and takes in its type and where its object stands
    void build(Collider& collider);
    void drive(Body& body, float seconds);  // weight, speed, forces
    void step(float seconds, std::vector<ColliderTouch>& touches);
    void drop(Body& body);
    static void drop(Collider& collider);

    const float unit;  // of the solver, for one of the world
    b2World world{{0, 0}};
    b2Body* ground;

private:
    void PreSolve(b2Contact* contact, const b2Manifold* old) override;
    void PostSolve(b2Contact* contact, const b2ContactImpulse* impulse) override;
    void SayGoodbye(b2Joint* joint) override;
    void SayGoodbye(b2Fixture*) override {}
    void addFixture(Collider& collider, const b2Shape& shape);
    void addHull(Collider& collider, std::span<const Vec2> points, float radius);
    void addLine(Collider& collider, const Hulls::Line& line);
    void weigh(Body& body);

    // The solver adds a whole step of gravity before a ball bounces, however late in the step it does, so the
    // ball would gain or lose height each time. The speed that it should have is worked out beside it.
    struct Bounce {
        Body* ball;
        Vec2 place, normal;
        float speed;  // away from the surface, at the place of the bounce
    };
    void noteBounce(b2Contact* contact, const b2WorldManifold& manifold, float seconds);
    void finishBounces(float seconds);
    std::vector<Bounce> bounces;
    float partTime = 0;

    struct Look {
        b2Contact* contact;
        ColliderTouch touch;
    };
    std::vector<Look> looks;  // of this step, one for each look at a contact
    std::unordered_map<const b2Contact*, size_t> latest;
};

class Physics2D : public ColliderGroup<Collider, Body> {
public:
    void ready(Body& body);  // so that it can be asked for its weight between steps
    void step(std::vector<ColliderTouch>& touches);
    void restart();  // new solvers, so that a scene plays the same whatever was played before
    void drop(Collider& collider) override { Solver2D::drop(collider); }
    void drop(Body& body) override;

    static const Hulls& hullsOf(const Collider& collider) { return collider.hulls; }
    static bool isOnScreen(const Collider& collider) { return collider.onScreen; }

    std::vector<Joint*> joints;  // shown and switched on

private:
    void joined(Collider& collider) override;
    Solver2D& homeOf(const Object& object);

    // The solver is made for things of 0.1 to 10 units, so what is measured in pixels is simulated smaller.
    std::unique_ptr<Solver2D> open = std::make_unique<Solver2D>(1),
                              screen = std::make_unique<Solver2D>(0.01f);
};

Physics2D& physics2D();
