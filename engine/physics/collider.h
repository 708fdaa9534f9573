#pragma once
// Colliders of the plane. They follow their object's place, turn and scale; without a body they stand still
// for the solver. On UI rectangles they are measured in canvas units, and by default as large as those.
#include "engine/physics/any_collider.h"
#include "engine/physics/hulls.h"

class Body;
class b2Body;
class b2Fixture;

class Collider : public AnyCollider {
public:
    Vec2 offset{0};

    Bounds bounds() override;
    bool contains(Vec2 point);
    Vec2 closestPoint(Vec2 point);                            // the point itself when it lies inside
    bool touches(Collider& other);                            // now, whether they report it or not
    std::vector<Ref<Collider>> touching(int most = 1 << 30);  // all that it touches now

    Ref<Component> body() const override;
    bool absent() const override;
    void enabled() override;
    void disabled() override;
    FIELDS_OF(AnyCollider, offset)

protected:
    // Remembers the fields that make its shape; true when they differ from those of the last call.
    virtual bool reshaped() = 0;
    virtual void shape(Hulls& hulls, const struct Placing2D& at) = 0;
    Bounds2D ownArea() const;  // of its rectangle, or 1 × 1

private:
    template <class, class>
    friend class ColliderGroup;
    friend class Physics2D;
    friend class Solver2D;
    friend class Body;
    void refresh(bool moved = true);  // whether its object may have moved
    static bool overlapped(const Collider& a, const Collider& b);

    Hulls hulls;  // in the world
    uint32_t pose = 0;
    Vec2 knownOffset{0};
    Ref<Body> owner;
    const Object* canvas = nullptr;  // the outermost rectangle around it
    bool onScreen = false;           // measured in pixels of the screen

    // For the solver, while it is solid.
    class Solver2D* home = nullptr;
    b2Body* base = nullptr;  // what its fixtures hang on: its body's, or one of its own that stands still
    bool ownBase = false;
    std::vector<b2Fixture*> fixtures;
    Hulls built;                          // what they were made from, as seen from the base
    uint32_t shapes = 0, builtShape = 0;  // counts its shapes in the world; the one that was built
    Vec2 basePlace{0};
    float baseAngle = 0;
    Vec2 travel{0};  // by the solver in this step
};
FIELDS_IN_SOURCE(Collider)

class CircleCollider : public Collider {
public:
    float radius = -1;  // below 0: half the smaller side of its rectangle, or 0.5
    FIELDS_OF(Collider, radius)

protected:
    bool reshaped() override;
    void shape(Hulls& hulls, const Placing2D& at) override;

private:
    float known = 0;
    Vec2 center{0};
};
FIELDS_IN_SOURCE(CircleCollider)

// A shape that fills a box.
class SizedCollider : public Collider {
public:
    Vec2 size{-1};  // below 0: its rectangle's, or 1
    FIELDS_OF(Collider, size)

protected:
    bool reshaped() override;
    Bounds2D known;
};
FIELDS_IN_SOURCE(SizedCollider)

class BoxCollider : public SizedCollider {
public:
    FIELDS_OF(SizedCollider)

protected:
    void shape(Hulls& hulls, const Placing2D& at) override;
};
FIELDS_IN_SOURCE(BoxCollider)

// Round at both ends of its longer side.
class CapsuleCollider : public SizedCollider {
public:
    FIELDS_OF(SizedCollider)

protected:
    void shape(Hulls& hulls, const Placing2D& at) override;
};
FIELDS_IN_SOURCE(CapsuleCollider)

// Any outline, also a concave one.
class PolygonCollider : public Collider {
public:
    std::vector<Vec2> points;
    FIELDS_OF(Collider, points)

protected:
    bool reshaped() override;
    void shape(Hulls& hulls, const Placing2D& at) override;

private:
    std::vector<Vec2> known;
    std::vector<std::vector<Vec2>> pieces;
};
FIELDS_IN_SOURCE(PolygonCollider)

// A line, as thick as twice its radius. Things roll over its joints without bumps, on both sides.
class EdgeCollider : public Collider {
public:
    std::vector<Vec2> points;
    float radius = 0;
    FIELDS_OF(Collider, points, radius)

protected:
    bool reshaped() override;
    void shape(Hulls& hulls, const Placing2D& at) override;

private:
    std::vector<Vec2> known;
    float knownRadius = 0;
};
FIELDS_IN_SOURCE(EdgeCollider)

// The solid squares of the TileMap beside it, with one common outline.
class TileCollider : public Collider {
public:
    FIELDS_OF(Collider)

protected:
    bool reshaped() override;
    void shape(Hulls& hulls, const Placing2D& at) override;

private:
    std::vector<std::string> known;
    float side = 0;
    std::vector<Bounds2D> blocks;
    std::vector<std::vector<Vec2>> outlines;
};
FIELDS_IN_SOURCE(TileCollider)
