/*
 * Steps the 3D bodies and colliders through one Bullet world and reports what touched. Collider
 * shapes and places are refreshed from their objects, made into solver bodies, driven with the
 * speeds and forces of their owners, stepped, searched for contacts and written back to the
 * objects. A dynamic body becomes one rigid body from its convex, non-trigger colliders, while
 * other solid colliders stand alone as static or kinematic ones. The world is made on first use
 * and holds raw pointers into the SolverBody structs, so these must leave it through erase()
 * before they die. The order inside step() matters, since later stages read speeds, travel and
 * pose stamps left by earlier ones.
 */
#include "engine/physics/physics3d.h"

#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include "engine/physics/physics.h"
#include "engine/world/time.h"

Physics3D& physics3D() {
    static Physics3D& all = *new Physics3D;  // outlives class-wide objects
    return all;
}

namespace {
constexpr float contactGap = 0.001f;  // closer than this is touching
constexpr float mostSplits = 10;      // of one step
constexpr float room = 0.005f;        // that whoever was stuck gets around it

// The first part speaks for the whole lump, and its grip, when set, overrides its own friction. A
// body without parts gets 0.4, though it collides with nothing.
float frictionOf(const SolverBody& solved) {
    const AnyCollider* part = solved.parts.empty() ? nullptr : solved.parts.front();
    return !part ? 0.4f : part->grip ? part->grip->friction : part->friction;
}
float bounceOf(const SolverBody& solved) {
    const AnyCollider* part = solved.parts.empty() ? nullptr : solved.parts.front();
    return !part ? 0 : part->grip ? part->grip->bounce : part->bounce;
}
// Relies on the user pointer that both build() methods set before the object enters the world. The
// temporary objects used for queries carry none and must not be passed here.
const SolverBody& lumpOf(const btCollisionObject* object) {
    return *static_cast<const SolverBody*>(object->getUserPointer());
}

// Geometric mean, so 0.4 against 0.9 gives 0.6, and a zero on either side makes the pair
// frictionless.
btScalar mixFriction(const btCollisionObject* a, const btCollisionObject* b) {
    return std::sqrt(a->getFriction() * b->getFriction());
}
// The livelier side wins: a ball of 0.8 on a floor of 0 still bounces with 0.8.
btScalar mixBounce(const btCollisionObject* a, const btCollisionObject* b) {
    return std::max(a->getRestitution(), b->getRestitution());
}

// Lets a pair through as soon as one part of each may meet. Parts of the same lumps that may not
// meet can still yield contacts, which findContacts() sorts out again by itself.
void near(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
    const SolverBody& a = lumpOf(static_cast<btCollisionObject*>(pair.m_pProxy0->m_clientObject));
    const SolverBody& b = lumpOf(static_cast<btCollisionObject*>(pair.m_pProxy1->m_clientObject));
    for (const Collider3D* one : a.parts)
        for (const Collider3D* other : b.parts)
            if (one->AnyCollider::meets(*other))
                return btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
}

Bounds extent(const btCollisionShape& shape, const btTransform& place) {
    btVector3 low, high;
    shape.getAabb(place, low, high);
    return {vec3(low), vec3(high)};
}

bool near(const Bounds& a, const Bounds& b) {
    return a.min.x <= b.max.x && b.min.x <= a.max.x && a.min.y <= b.max.y && b.min.y <= a.max.y &&
           a.min.z <= b.max.z && b.min.z <= a.max.z;
}

// Besides far-off values this refuses NaN, for which every comparison is false. Neither may reach
// the solver.
bool isSound(const Bounds& box) {
    auto sound = [](Vec3 v) { return std::abs(v.x) < 1e6f && std::abs(v.y) < 1e6f && std::abs(v.z) < 1e6f; };
    return sound(box.min) && sound(box.max);
}

btTransform placeOf(const Object& object) {
    return btTransform(bullet(object.turn()), bullet(object.position()));
}
}  // namespace

// ---- Overlaps

bool Physics3D::overlap(const btConvexShape& shape, const btTransform& place, const Bounds& box,
                        const SolidShape& other) {
    if (!near(box, other.box)) return false;
    if (other.convex()) {
        // Distance() works on the shapes without their margins and returns false when even these
        // cores overlap. Otherwise the margins are added back: with 0.04 on both sides, cores up
        // to 0.081 apart count as touching.
        btGjkEpaSolver2::sResults results;
        auto& convex = static_cast<const btConvexShape&>(*other.shape);
        btVector3 guess = other.place.getOrigin() - place.getOrigin();
        // The search needs a direction to start from, and shapes with the same origin would give
        // it none.
        if (guess.fuzzyZero()) guess = {1, 0, 0};
        if (!btGjkEpaSolver2::Distance(&shape, place, &convex, other.place, guess, results)) return true;
        return results.distance <= shape.getMargin() + convex.getMargin() + contactGap;
    }
    // A mesh has no single convex form, so the narrow phase is asked for contact points instead,
    // and one near enough is sufficient.
    struct Found : btCollisionWorld::ContactResultCallback {
        bool any = false;
        btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper*, int, int,
                                 const btCollisionObjectWrapper*, int, int) override {
            any |= point.getDistance() <= contactGap;
            return 0;
        }
    } found;
    btCollisionObject moving;
    moving.setCollisionShape(const_cast<btConvexShape*>(&shape));
    moving.setWorldTransform(place);
    physics3D().solver().world.contactPairTest(&moving, const_cast<btCollisionObject*>(&other.object), found);
    return found.any;
}

// The test needs a convex shape as the moving side, so a mesh in first place trades places with
// the other.
bool Physics3D::overlap(const SolidShape& a, const SolidShape& b) {
    if (a.convex()) return overlap(static_cast<const btConvexShape&>(*a.shape), a.place, a.box, b);
    return b.convex() &&
           overlap(static_cast<const btConvexShape&>(*b.shape), b.place, b.box, a);  // two meshes never meet
}

// Now, or anywhere on the way that the solver moved them in this step.
bool Physics3D::overlapped(const AnyCollider& one, const AnyCollider& other) {
    // Both must have a solid; step() sees to that by leaving out absent colliders.
    auto &a = static_cast<const Collider3D&>(one), &b = static_cast<const Collider3D&>(other);
    if (overlap(*a.solid, *b.solid)) return true;
    // Movement of the first as seen from the second: if they went 4 and 1 the same way, 3 is left,
    // and the second can be treated as standing still.
    Vec3 way = (a.owner ? a.owner->travel : Vec3(0)) - (b.owner ? b.owner->travel : Vec3(0));
    Vec3 size = glm::min(a.solid->box.size(), b.solid->box.size());
    // A move of up to a quarter of the smallest side cannot jump over the other, so the test at
    // the final places is enough. For boxes 1 wide the sweep begins above 0.25.
    if (glm::length(way) <= std::min({size.x, size.y, size.z}) * 0.25f) return false;
    // The swept shape must be convex. When the second one is swept instead, its relative way is
    // the opposite, hence the sign in the start place below.
    bool swap = !a.solid->convex();
    const SolidShape &moving = swap ? *b.solid : *a.solid, &still = swap ? *a.solid : *b.solid;
    if (!moving.convex()) return false;
    btTransform from = moving.place;
    from.setOrigin(from.getOrigin() - bullet(swap ? -way : way));
    btCollisionWorld::ClosestConvexResultCallback found(from.getOrigin(), moving.place.getOrigin());
    btCollisionWorld::objectQuerySingle(static_cast<const btConvexShape*>(moving.shape.get()), from,
                                        moving.place, const_cast<btCollisionObject*>(&still.object),
                                        still.shape.get(), still.place, found, 0);
    return found.hasHit();
}

// ---- Colliders

void Collider3D::enabled() {
    // A stamp that differs from the present one, so that the refresh does not take the old pose
    // for current.
    pose = object().poseStamp() - 1;
    refresh();
    physics3D().add(*this);
}

void Collider3D::disabled() {
    physics3D().remove(*this);
    AnyCollider::disabled();
}

Ref<Component> Collider3D::body() const { return owner; }
// Callers use this as the guard before they dereference solid.
bool Collider3D::absent() const { return doomed() || !solid || (owner && !owner->active()); }
bool Collider3D::falls() const { return owner && owner->type == BodyType::dynamic; }

// Does the least that is needed: nothing if shape, offset and pose are as known, a new place if
// only these moved, and a new shape if the form or the scale changed.
void Collider3D::refresh(bool moved) {
    bool changed = reshaped();
    if (!changed && knownOffset == offset && !(moved && pose != object().poseStamp())) return;
    pose = object().poseStamp();
    knownOffset = offset;
    const Mat4& matrix = object().matrix();
    // Lengths of the matrix columns, so the sign is lost: a scale of -2 gives 2.
    Vec3 scale(glm::length(Vec3(matrix[0])), glm::length(Vec3(matrix[1])), glm::length(Vec3(matrix[2])));
    if (!solid || changed || !same(scale, solid->scale)) {
        std::shared_ptr<btCollisionShape> made = shape(scale);
        // The drop has to come before solid is cleared, because it finds the lone rigid body
        // through solid and must take it out of the world.
        if (!made) {
            physics3D().drop(*this);
            solid = nullptr;
            box = {};
            return;
        }
        if (!solid) solid = std::make_shared<SolidShape>();
        // A rigid body already in the world still uses the old shape, which its SolverBody keeps
        // alive until build() notices the difference and replaces it.
        solid->shape = made;
        solid->scale = scale;
        solid->object.setCollisionShape(made.get());
    }
    solid->place = btTransform(bullet(object().turn()), bullet(object().toWorld(offset)));
    solid->object.setWorldTransform(solid->place);
    box = solid->box = extent(*solid->shape, solid->place);
    // A place or size beyond reason makes the collider absent until a later refresh gives a sound
    // box again.
    if (!isSound(box)) {
        physics3D().drop(*this);
        solid = nullptr;
        box = {};
    }
}

// Without a solid the result is an empty box at the object's position.
Bounds Collider3D::bounds() {
    refresh();
    return solid ? solid->box : Bounds{object().position(), object().position()};
}

// Tests the present places only, without the sweep of overlapped(), and asks neither about
// triggers nor whether the two may meet.
bool Collider3D::touches(Collider3D& other) {
    physics3D().refresh();
    return active() && other.active() && !absent() && !other.absent() &&
           Physics3D::overlap(*solid, *other.solid);
}

// ---- The solver

void Physics3D::restart() {
    // Everything leaves the old world before it is destroyed. The other way round, erase() would
    // make a new world and try to remove the bodies from that one.
    for (Body3D* body : bodies) drop(*body);
    for (Collider3D* collider : colliders) drop(*collider);
    all = nullptr;
}

Physics3D::Solver& Physics3D::solver() {
    if (all) return *all;
    all = std::make_unique<Solver>();
    all->world.setGravity({0, 0, 0});  // each body has its own
    // Above zero, Bullet would swallow the bounce of slow impacts.
    all->world.getSolverInfo().m_restitutionVelocityThreshold = 0;
    all->dispatcher.setNearCallback(near);
    // These two callbacks are global to Bullet, not settings of this world.
    gCalculateCombinedFrictionCallback = mixFriction;
    gCalculateCombinedRestitutionCallback = mixBounce;
    return *all;
}

// Clears the caller's own pointer. The rigid body is removed first, since the world would
// otherwise keep a dangling pointer to it.
void Physics3D::erase(std::shared_ptr<SolverBody>& solved) {
    if (!solved) return;
    if (solved->made) solver().world.removeRigidBody(solved->made.get());
    solved = nullptr;
}

void Physics3D::drop(Collider3D& collider) {
    if (collider.solid) erase(collider.solid->alone);
    // Its body is put together anew before the next step, and forgets it until then.
    if (collider.owner && collider.owner->solved && collider.owner->solved->made) {
        SolverBody& solved = *collider.owner->solved;
        // A collider that is no part of the lump, such as a trigger, leaves the body as it is.
        if (std::find(solved.parts.begin(), solved.parts.end(), &collider) != solved.parts.end())
            erase(collider.owner->solved);
    }
}

void Physics3D::drop(Body3D& body) { erase(body.solved); }

// A dynamic body is one thing with all its solid colliders.
void Physics3D::build(Body3D& body) {
    if (body.type != BodyType::dynamic || !body.active() || body.doomed()) return drop(body);
    std::vector<Collider3D*> parts;
    std::vector<std::shared_ptr<btCollisionShape>> shapes;
    for (Collider3D* collider : colliders) {
        // A mesh cannot be part of a moving lump, so it is left to the other build(), which lets
        // it stand alone.
        if (collider->owner != body || collider->trigger || collider->absent() || !collider->solid->convex())
            continue;
        parts.push_back(collider);
        shapes.push_back(collider->solid->shape);
    }
    btTransform object = placeOf(body.object());
    Vec3 scale(glm::length(Vec3(body.object().matrix()[0])), 0, 0);  // children move apart as it grows
    auto weighed = std::tuple(body.mass, body.center, scale);
    // Rebuilding would lose the solver's contacts, so the old lump stays while its parts, shapes,
    // mass, centre and scale are the same and no reweighing is asked for.
    bool same = body.solved && body.solved->parts == parts && body.solved->shapes == shapes &&
                body.solved->weighed == weighed && !body.reweigh;
    if (!same) {
        erase(body.solved);
        auto solved = std::make_shared<SolverBody>();
        solved->parts = parts;
        solved->shapes = shapes;
        solved->weighed = weighed;
        body.reweigh = false;

        // Mean of the part origins in the object's space, weighted by box volume: volumes 1 and 3
        // at x = 0 and 4 give (0 + 12) / 4 = 3. The small floor keeps flat parts from weighing
        // nothing.
        btVector3 middle(0, 0, 0);
        float volume = 0;
        for (Collider3D* part : parts) {
            Vec3 size = part->solid->box.size();
            float own = std::max(size.x * size.y * size.z, 1e-9f);
            middle += object.invXform(part->solid->place.getOrigin()) * own;
            volume += own;
        }
        if (volume > 0) middle /= volume;
        // The solver looks ahead for fast things only when they are a single shape.
        bool single = parts.size() == 1 && !body.center;
        // center leads from the object's frame to that of the rigid body. For a single shape it is
        // the part's own place, turn included, so no compound is needed; writeBack() undoes it
        // with the inverse.
        if (single) solved->center = object.inverse() * parts[0]->solid->place;
        else
            solved->center.setOrigin(
                body.center ? object.invXform(bullet(body.object().toWorld(*body.center))) : middle);

        // Bullet takes a mass of zero for a static body.
        float mass = std::max(body.mass, 1e-4f);
        btVector3 inertia(0, 0, 0);
        if (parts.empty()) {
            // Serves for the inertia alone; the body joins the world below with group and mask 0
            // and so meets nothing.
            solved->shape = std::make_shared<btSphereShape>(0.5f);
        } else if (single) {
            solved->shape = parts[0]->solid->shape;
        } else {
            auto compound = std::make_shared<btCompoundShape>();
            // Children go in with the same order as parts, because findContacts() uses the child
            // index of a contact to look up the collider.
            for (Collider3D* part : parts)
                compound->addChildShape(solved->center.inverse() * object.inverse() * part->solid->place,
                                        part->solid->shape.get());
            solved->shape = compound;
        }
        solved->shape->calculateLocalInertia(mass, inertia);
        // A floor for each axis, 0.0002 for a mass of 2. A thin shape would otherwise spin wildly
        // from a slight torque, and an inertia of exactly zero counts as unable to turn.
        inertia.setMax(btVector3(1, 1, 1) * (mass * 1e-4f));
        solved->made = std::make_unique<btRigidBody>(mass, nullptr, solved->shape.get(), inertia);
        solved->made->setUserPointer(solved.get());
        solved->made->setActivationState(DISABLE_DEACTIVATION);  // everything around may be moved by hand
        solved->made->setCenterOfMassTransform(object * solved->center);
        Vec3 size = parts.empty() ? Vec3(1) : extent(*solved->shape, btTransform::getIdentity()).size();
        // Look-ahead starts once a step covers half the smallest side: a box of 1 x 2 x 4 gets a
        // threshold of 0.5 and a sphere of 0.48, which fits inside it. step() reads the threshold
        // back to split fast steps.
        float least = std::min({size.x, size.y, size.z});
        solved->made->setCcdMotionThreshold(least * 0.5f);
        solved->made->setCcdSweptSphereRadius(least * 0.48f);
        if (parts.empty()) solver().world.addRigidBody(solved->made.get(), 0, 0);
        else solver().world.addRigidBody(solved->made.get());
        body.solved = solved;
        body.pose = body.object().poseStamp();
    } else if (uint32_t now = body.object().poseStamp(); now != body.pose) {
        // step() stores the stamp after its own moves, so a different one means that the object
        // was moved from elsewhere. The rigid body is put there without being rebuilt.
        body.pose = now;
        body.solved->made->setCenterOfMassTransform(object * body.solved->center);
    }
}

// All others stand alone; those of a kinematic body push with its speed.
void Physics3D::build(Collider3D& collider) {
    // The convex colliders of a dynamic body are already in its lump and would be in the world
    // twice.
    bool wanted = !collider.trigger && !collider.absent() && !(collider.falls() && collider.solid->convex());
    if (!wanted) {
        if (collider.solid) erase(collider.solid->alone);
        return;
    }
    SolidShape& solid = *collider.solid;
    bool moves = collider.owner && collider.owner->type == BodyType::kinematic;
    // A replaced shape or a change between static and kinematic needs a new rigid body; mere
    // movement does not.
    if (solid.alone && (solid.alone->shape != solid.shape || solid.alone->made->isKinematicObject() != moves))
        erase(solid.alone);
    if (!solid.alone) {
        solid.alone = std::make_shared<SolverBody>();
        SolverBody& solved = *solid.alone;
        solved.parts = {&collider};
        solved.shape = solid.shape;
        // Mass 0 makes it static; the flag below turns it kinematic, so that its movement pushes
        // others.
        solved.made = std::make_unique<btRigidBody>(0, nullptr, solid.shape.get());
        solved.made->setUserPointer(&solved);
        solved.made->setActivationState(DISABLE_DEACTIVATION);
        if (moves) solved.made->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
        solved.made->setWorldTransform(solid.place);
        solver().world.addRigidBody(solved.made.get());
    }
    // Refreshed each step even when nothing was rebuilt. The speed is the one from the start of
    // the step and goes into the reported touches and the bounce test.
    solid.alone->speed = collider.owner ? collider.owner->before : Vec3(0);
    solid.alone->made->setWorldTransform(solid.place);
    solid.alone->made->setFriction(frictionOf(*solid.alone));
    solid.alone->made->setRestitution(bounceOf(*solid.alone));
}

// Needs body.solved. Hands over everything that may have changed since the last step, and keeps
// the forces and the starting state in the SolverBody for step() and bounce().
void Physics3D::drive(Body3D& body, float seconds) {
    btRigidBody& made = *body.solved->made;
    body.freeze();
    // A goal is reached in one step: 2 units away with 0.02 seconds means a speed of 100. The
    // body's own velocity is not touched by this.
    Vec3 velocity = body.goal ? (*body.goal - body.object().position()) / seconds : body.velocity;
    made.setLinearVelocity(bullet(velocity));
    made.setAngularVelocity(bullet(body.spin * (pi / 180)));
    made.setLinearFactor({body.freezeX ? 0.f : 1.f, body.freezeY ? 0.f : 1.f, body.freezeZ ? 0.f : 1.f});
    made.setAngularFactor(
        {body.freezeTurnX ? 0.f : 1.f, body.freezeTurnY ? 0.f : 1.f, body.freezeTurnZ ? 0.f : 1.f});
    made.setFriction(frictionOf(*body.solved));
    made.setRestitution(bounceOf(*body.solved));
    // The world's gravity is zero, so weight goes in as a force, with the same least mass as in
    // build().
    body.solved->force = gravity3D() * body.gravity * std::max(body.mass, 1e-4f) + body.force;
    body.solved->torque = body.torque;
    body.solved->speed = vec3(made.getLinearVelocity());
    body.solved->start = vec3(made.getCenterOfMassPosition());
    // Forces count for one step and must be given anew for the next.
    body.force = body.torque = Vec3(0);
}

void Physics3D::writeBack(Body3D& body, float seconds) {
    btRigidBody& made = *body.solved->made;
    // From the centre of mass back to the object's own origin, the reverse of what build() set.
    btTransform now = made.getCenterOfMassTransform() * body.solved->center.inverse();
    Object& object = body.object();
    Vec3 place = vec3(now.getOrigin()), old = object.position();
    if (!isSound({place, place})) {  // thrown out of the world: begins anew where it was
        body.velocity = body.spin = Vec3(0);
        return drop(body);
    }
    // The origin can shift when the body turns about a centre away from it, so frozen axes get
    // back their exact old value.
    if (body.freezeX) place.x = old.x;
    if (body.freezeY) place.y = old.y;
    if (body.freezeZ) place.z = old.z;
    // What was really covered, after freezing; the overlap search sweeps along it.
    body.travel = place - old;
    if (place != old) object.setPosition(place);
    Quat turn = quat(now.getRotation());
    // A body that does not spin keeps its turn exactly, without the rounding of a trip through the
    // solver's matrix.
    if (made.getAngularVelocity().length2() > 0) object.setTurn(turn);

    // Dividing instead of subtracting means that strong drag slows to near zero but never
    // reverses: drag 1 over 0.02 seconds takes 10 to about 9.8.
    Vec3 velocity = vec3(made.getLinearVelocity()) / (1 + body.drag * seconds);
    // The speed towards a goal was only a means to get there, so the velocity from before stays.
    if (!body.goal) body.velocity = velocity;
    body.spin = vec3(made.getAngularVelocity()) * (180 / pi) / (1 + body.spinDrag * seconds);
    body.goal.reset();
    body.freeze();
    body.knownVelocity = body.velocity;
    body.knownSpin = body.spin;
    // Below 0.1 units and 8 degrees a second together; one step above either starts the count
    // again.
    bool still = glm::length(velocity) < 0.1f && glm::length(body.spin) < 8;
    body.stillTime = still ? body.stillTime + seconds : 0;
}

// The colliders must be current first, because the lump is put together from their solids.
void Physics3D::ready(Body3D& body) {
    refresh();
    build(body);
}

// The collider needs a solid. The drawer is lent for this call alone, so the world keeps no
// pointer to it.
void Physics3D::draw(Collider3D& collider, btIDebugDraw& lines) {
    solver().world.setDebugDrawer(&lines);
    solver().world.debugDrawObject(collider.solid->place, collider.solid->shape.get(), {1, 1, 1});
    solver().world.setDebugDrawer(nullptr);
}

// Finds the shift that frees the collider without moving it. Each round goes out of the deepest
// contact and looks again from there, as one push may lead into a neighbour; after four rounds it
// returns what it has.
Vec3 Physics3D::wayOut(Collider3D& collider) {
    struct Deepest : btCollisionWorld::ContactResultCallback {
        const btCollisionObject* self;
        float depth = 0;
        Vec3 normal{0};  // towards the collider
        btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* one, int, int,
                                 const btCollisionObjectWrapper*, int, int) override {
            // Depth includes the extra room: 0.1 inside gives 0.105, and a gap of 0.002 still
            // gives 0.003.
            if (room - point.getDistance() <= depth) return 0;
            depth = room - point.getDistance();
            // Bullet's normal points from the second object to the first, so it is turned round
            // when the collider came second.
            normal = vec3(point.m_normalWorldOnB) * (one->getCollisionObject() == self ? 1.0f : -1.0f);
            return 0;
        }
    };
    refresh();
    Vec3 way{0};
    if (!collider.solid) return way;
    btCollisionObject moving;
    moving.setCollisionShape(collider.solid->shape.get());
    for (int round = 0; round < 4; round++) {
        Deepest deepest;
        deepest.self = &moving;
        // Without this, contacts that are close but not yet touching might not be reported.
        deepest.m_closestDistanceThreshold = room;
        btTransform place = collider.solid->place;
        place.setOrigin(place.getOrigin() + bullet(way));
        moving.setWorldTransform(place);
        Bounds box{collider.solid->box.min + way, collider.solid->box.max + way};
        for (Collider3D* other : colliders) {
            if (other == &collider || other->trigger || other->absent() ||
                (collider.owner && other->owner == collider.owner))
                continue;
            if (near(box, other->solid->box) && collider.AnyCollider::meets(*other))
                solver().world.contactPairTest(&moving, &other->solid->object, deepest);
        }
        if (deepest.depth <= 0) break;
        way += deepest.normal * deepest.depth;
    }
    return way;
}

void Physics3D::step(std::vector<ColliderTouch>& touches) {
    refresh();
    float seconds = stepTime();
    for (Body3D* body : bodies) {
        // Kinematic bodies are moved here, before the solver runs, so that it meets them at their
        // new places. The others get their travel in writeBack().
        body->travel = Vec3(0);
        body->before = body->velocity;
        if (!body->active() || body->doomed()) continue;
        body->settle();
        if (body->type != BodyType::kinematic) continue;
        Object& object = body->object();
        body->travel = body->goal ? *body->goal - object.position() : body->velocity * seconds;
        if (body->travel != Vec3(0)) object.move(body->travel);
        // Spin is in degrees a second about world axes. A spin of zero has no axis and must be
        // skipped.
        if (float angle = glm::length(body->spin) * seconds; angle > 0)
            object.setTurn(glm::normalize(turnAbout(body->spin, angle) * object.turn()));
        body->goal.reset();
        body->knownVelocity = body->velocity;
        body->knownSpin = body->spin;
    }
    // Again, because the kinematic bodies have just taken their colliders along.
    refresh();
    for (Body3D* body : bodies) build(*body);
    for (Collider3D* collider : colliders) build(*collider);
    for (Body3D* body : bodies)
        if (body->solved) drive(*body, seconds);
    // For the others a fast step is split.
    float splits = 1;
    // Bodies of several parts get no look-ahead, so the step is cut until none should pass its
    // threshold: speed 60 for 0.02 seconds is 1.2, which at a threshold of 0.4 gives 3 parts. The
    // whole world is stepped in these parts, ten at most.
    for (Body3D* body : bodies)
        if (body->solved && body->solved->parts.size() > 1)
            splits = std::max(
                splits, glm::length(body->velocity) * seconds / body->solved->made->getCcdMotionThreshold());
    int count = int(std::ceil(std::min(splits, mostSplits)));
    if (all && all->world.getNumCollisionObjects() > 0)
        for (int i = 0; i < count; i++) {
            // Bullet clears the forces after each call of stepSimulation(), so every part of the
            // step needs them again.
            for (Body3D* body : bodies)
                if (body->solved) {
                    body->solved->made->applyCentralForce(bullet(body->solved->force));
                    body->solved->made->applyTorque(bullet(body->solved->torque));
                }
            for (Collider3D* collider : colliders)
                if (collider->solid &&
                    collider->solid->alone) {  // the solver takes its speed from where it was before
                    // Bullet derives the speed from the way between this transform and the present
                    // one, then overwrites it, so it is set for each part. A travel of 0.2 in 0.02
                    // seconds, split by 4, is 0.05 in 0.005 and still 10 a second.
                    btTransform from = collider->solid->place;
                    if (collider->owner)
                        from.setOrigin(from.getOrigin() - bullet(collider->owner->travel / float(count)));
                    collider->solid->alone->made->setInterpolationWorldTransform(from);
                }
            // Zero substeps make Bullet take exactly this time as one step, with no clock of its
            // own.
            solver().world.stepSimulation(seconds / float(count), 0);
        }
    // Must precede writeBack(), which reads the speeds corrected by bounce() and may drop a
    // SolverBody that the contacts still point to.
    findContacts(touches);
    for (Body3D* body : bodies)
        if (body->solved) writeBack(*body, seconds);
    // Marks the solver's own moves as known, so that the next build() does not mistake them for
    // moves from elsewhere.
    for (Body3D* body : bodies) body->pose = body->object().poseStamp();
    refresh();

    // Kept between steps to reuse its memory; the contents are rebuilt each time.
    static std::vector<touches::Spot> spots;
    spots.clear();
    for (Collider3D* collider : colliders) {
        if (collider->absent()) continue;
        Bounds box = collider->solid->box;
        if (collider->owner) {
            // Stretches the box back over the way covered: one that went from 0..1 to 3..4 becomes
            // 0..4, so pairs met on the way reach overlapped().
            box.add(box.min - collider->owner->travel);
            box.add(box.max - collider->owner->travel);
        }
        spots.push_back({box, collider, &collider->bearer()});
    }
    touches::findOverlaps(spots, overlapped, touches);
}

// The solver stops a fast ball at the surface and forgets part of its speed; what it bounces with is worked
// out from its height here, as in the plane.
void Physics3D::bounce(const SolverBody& ball, const SolverBody& other, const btManifoldPoint& point,
                       Vec3 out, float seconds) {
    btRigidBody& made = *ball.made;
    // Handles a dynamic ball against something that is not dynamic. findContacts() calls it for
    // both orders, and at most one gets past this.
    if (point.m_combinedRestitution <= 0 || made.isStaticOrKinematicObject() ||
        !other.made->isStaticOrKinematicObject())
        return;
    Vec3 arm = vec3(point.getPositionWorldOnB()) - vec3(made.getCenterOfMassPosition());
    // The surface must be at rest and the contact lie nearly in line with the centre, within about
    // 3 degrees.
    if (other.speed != Vec3(0) || glm::length(glm::cross(normalized(arm), out)) > 0.05f)
        return;  // it will spin
    // Pull is the acceleration towards the surface. The gap was measured before the solver moved
    // the ball in this step.
    float pull = -glm::dot(ball.force * made.getInvMass(), out), gap = point.getDistance();
    // The solver adds a full step of pull before moving, so its stored speed lags the true one by
    // half a step. The half is added here, and again to the speed handed back.
    float speed = -glm::dot(ball.speed, out) + pull * seconds * 0.5f;
    // Slower than one and a half steps of pull is resting, not bouncing: 0.3 for a pull of 10 and
    // 0.02 seconds. A gap larger than the way of this step is not reached yet.
    if (speed < std::max(pull, 0.0f) * seconds * 1.5f || gap > speed * seconds) return;
    // Squared speeds follow from height. With speed 5, pull 10 and gap 0.05 it touches at 25 + 1 =
    // 26; a bounce of 0.5 leaves 6.5, and at height 0.05 that is 5.5, or about 2.35 outwards.
    float there = speed * speed + 2 * pull * gap;  // squared, where it touches
    float height = glm::dot(vec3(made.getCenterOfMassPosition()) - ball.start, out) + gap;
    float now = point.m_combinedRestitution * point.m_combinedRestitution * there - 2 * pull * height;
    // The bounce would not carry it as high as it now is, so the solver's result stands.
    if (there <= 0 || now <= 0) return;
    Vec3 velocity = vec3(made.getLinearVelocity());
    // Replaces just the part along the normal; sideways speed stays as solved.
    made.setLinearVelocity(
        bullet(velocity + out * (std::sqrt(now) + pull * seconds * 0.5f - glm::dot(velocity, out))));
}

void Physics3D::findContacts(std::vector<ColliderTouch>& touches) {
    for (int i = 0; all && i < all->dispatcher.getNumManifolds(); i++) {
        const btPersistentManifold& manifold = *all->dispatcher.getManifoldByIndexInternal(i);
        const SolverBody &one = lumpOf(manifold.getBody0()), &other = lumpOf(manifold.getBody1());
        // Points are merged only with touches added from this manifold on.
        size_t first = touches.size();
        if (manifold.getNumContacts() == 1) {
            const btManifoldPoint& point = manifold.getContactPoint(0);
            bounce(one, other, point, vec3(point.m_normalWorldOnB), stepTime());
            bounce(other, one, point, -vec3(point.m_normalWorldOnB), stepTime());
        }
        for (int p = 0; p < manifold.getNumContacts(); p++) {
            const btManifoldPoint& point = manifold.getContactPoint(p);
            auto part = [](const SolverBody& solved, int index) {
                // The index names a child only in a compound of several parts. For a mesh it can
                // be a triangle, and -1 turns into a huge number; both end at part 0.
                return solved
                    .parts[solved.parts.size() > 1 && size_t(index) < solved.parts.size() ? size_t(index)
                                                                                          : 0];
            };
            AnyCollider *a = part(one, point.m_index0), *b = part(other, point.m_index1);
            Vec3 normal = vec3(point.m_normalWorldOnB);
            Vec3 velocity = other.speed - one.speed;
            if (!a->meets(*b)) continue;
            // A fixed order by age keeps a pair the same way round whichever body Bullet lists
            // first. After the swap the normal still points towards a, and the velocity is still
            // that of b seen from a.
            if (a->age() > b->age()) {
                std::swap(a, b);
                normal *= -1;
                velocity *= -1;
            }
            size_t at = first;
            while (at < touches.size() && (touches[at].a != a || touches[at].b != b)) at++;
            if (at == touches.size())
                touches.push_back({a, b, true, vec3(point.getPositionWorldOnB()), normal, velocity});
            // Four corners with an impulse of 2 each become one touch with 4 points and 8 in all;
            // place and normal are those of the first point.
            touches[at].points++;
            touches[at].impulse += point.getAppliedImpulse();
        }
    }
}
