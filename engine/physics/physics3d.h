#pragma once
// All colliders and bodies of space. For engine/physics alone.
#include <btBulletDynamicsCommon.h>

#include "engine/physics/body3d.h"
#include "engine/physics/collider3d.h"
#include "engine/physics/collider_group.h"
#include "engine/physics/touches.h"

inline btVector3 bullet(Vec3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion bullet(const Quat& q) { return {q.x, q.y, q.z, q.w}; }
inline Vec3 vec3(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quat quat(const btQuaternion& q) { return Quat(q.w(), q.x(), q.y(), q.z()); }

// One thing of the solver and the colliders in it.
struct SolverBody {
    std::vector<Collider3D*> parts;
    std::vector<std::shared_ptr<btCollisionShape>> shapes;  // theirs when it was put together
    Vec3 speed{0}, start{0};                                // and place before the step
    std::shared_ptr<btCollisionShape> shape;
    std::unique_ptr<btRigidBody> made;
    btTransform center = btTransform::getIdentity();  // of mass, as seen from its object
    std::tuple<float, std::optional<Vec3>, Vec3> weighed;
    Vec3 force{0}, torque{0};  // through the whole step
};

// A collider as it stands in the world.
struct SolidShape {
    std::shared_ptr<btCollisionShape> shape;
    btTransform place = btTransform::getIdentity();
    Bounds box;
    Vec3 scale{0};
    btCollisionObject object;           // for searches
    std::shared_ptr<SolverBody> alone;  // in the solver, when it does not belong to a dynamic body

    bool convex() const { return shape->isConvex(); }
};

class Physics3D : public ColliderGroup<Collider3D, Body3D> {
public:
    void step(std::vector<ColliderTouch>& touches);
    void restart();
    void ready(Body3D& body);
    void drop(Collider3D& collider) override;
    void drop(Body3D& body) override;

    void draw(Collider3D& collider, btIDebugDraw& lines);
    Vec3 wayOut(Collider3D& collider);  // of solid things that it is stuck in

    static const Bounds& boxOf(const Collider3D& collider) { return collider.box; }
    static const SolidShape* solidOf(const Collider3D& collider) { return collider.solid.get(); }
    static bool overlap(const SolidShape& a, const SolidShape& b);
    static bool overlap(const btConvexShape& shape, const btTransform& place, const Bounds& box,
                        const SolidShape& other);

private:
    void erase(std::shared_ptr<SolverBody>& solved);
    void build(Body3D& body);
    void build(Collider3D& collider);
    void drive(Body3D& body, float seconds);
    void writeBack(Body3D& body, float seconds);
    void bounce(const SolverBody& ball, const SolverBody& other, const btManifoldPoint& point, Vec3 out,
                float seconds);
    void findContacts(std::vector<ColliderTouch>& touches);
    static bool overlapped(const AnyCollider& a, const AnyCollider& b);

    // It keeps room for contacts, and takes more when that is full. Left to itself it takes 4 MB at once.
    struct Room : btDefaultCollisionConstructionInfo {
        Room() { m_defaultMaxPersistentManifoldPoolSize = m_defaultMaxCollisionAlgorithmPoolSize = 512; }
    };
    struct Solver {
        btDefaultCollisionConfiguration configuration{Room()};
        btCollisionDispatcher dispatcher{&configuration};
        btDbvtBroadphase broadphase;
        btSequentialImpulseConstraintSolver constraints;
        btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &constraints, &configuration};
    };
    Solver& solver();  // made when the first thing needs it
    std::unique_ptr<Solver> all;
};

Physics3D& physics3D();
