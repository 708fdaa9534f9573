#pragma once
// Colliders of space. They follow their object's place, turn and scale; those of the plane never meet them.
#include "engine/draw/mesh.h"
#include "engine/physics/any_collider.h"

class Body3D;
class btCollisionShape;
struct SolidShape;

class Collider3D : public AnyCollider {
public:
    Vec3 offset{0};

    Bounds bounds() override;
    bool touches(Collider3D& other);  // now, whether they report it or not
    // Where a ray meets this one alone: the distance, none when it misses or starts inside.
    std::optional<float> meets(const Ray& ray, float length);
    using AnyCollider::meets;

    Ref<Component> body() const override;
    bool absent() const override;
    void enabled() override;
    void disabled() override;
    FIELDS_OF(AnyCollider, offset)

protected:
    // Remembers the fields that make its shape; true when they differ from those of the last call.
    virtual bool reshaped() = 0;
    virtual std::shared_ptr<btCollisionShape> shape(Vec3 scale) = 0;  // around its offset
    bool falls() const;                                               // belongs to a dynamic body

private:
    template <class, class>
    friend class ColliderGroup;
    friend class Physics3D;
    void refresh(bool moved = true);  // whether its object may have moved

    uint32_t pose = 0;
    Vec3 knownOffset{0};
    Bounds box;  // in the world; empty when it has no shape
    std::shared_ptr<SolidShape> solid;
    Ref<Body3D> owner;
};
FIELDS_IN_SOURCE(Collider3D)

class BoxCollider3D : public Collider3D {
public:
    Vec3 size{1};
    FIELDS_OF(Collider3D, size)

protected:
    bool reshaped() override;
    std::shared_ptr<btCollisionShape> shape(Vec3 scale) override;

private:
    Vec3 known{0};
};
FIELDS_IN_SOURCE(BoxCollider3D)

class SphereCollider3D : public Collider3D {
public:
    float radius = 0.5f;
    FIELDS_OF(Collider3D, radius)

protected:
    bool reshaped() override;
    std::shared_ptr<btCollisionShape> shape(Vec3 scale) override;

private:
    float known = 0;
};
FIELDS_IN_SOURCE(SphereCollider3D)

enum class CapsuleAxis { x, y, z };

class CapsuleCollider3D : public Collider3D {
public:
    float radius = 0.5f, height = 2;  // with both round ends
    CapsuleAxis axis = CapsuleAxis::y;
    FIELDS_OF(Collider3D, radius, height, axis)

protected:
    bool reshaped() override;
    std::shared_ptr<btCollisionShape> shape(Vec3 scale) override;

private:
    std::tuple<float, float, CapsuleAxis> known;
};
FIELDS_IN_SOURCE(CapsuleCollider3D)

// The mesh of the model beside it, or one of its own. On a dynamic body it is the convex hull around that.
class MeshCollider3D : public Collider3D {
public:
    Mesh mesh;
    FIELDS_OF(Collider3D, mesh)

protected:
    bool reshaped() override;
    std::shared_ptr<btCollisionShape> shape(Vec3 scale) override;

private:
    Mesh known;
    bool knownFalls = false;
};
FIELDS_IN_SOURCE(MeshCollider3D)
