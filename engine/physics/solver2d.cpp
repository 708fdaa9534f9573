// The solver of the plane: fixtures, contacts and steps.
#include "engine/physics/areas.h"
#include "engine/physics/physics2d.h"

namespace {
constexpr float leastSize = 0.01f;   // of a fixture, in the solver's units
constexpr float longestMove = 1.8f;  // in one solver step; it cuts off what goes beyond 2
constexpr float largestTurn = 1.4f;  // likewise, in radians
constexpr float mostParts = 20;      // of one step

b2Vec2 box2d(Vec2 v) { return {v.x, v.y}; }

bool sameShape(const Hulls& a, const Hulls& b) {
    // Equal counts are needed first, as the loops below use one index for both.
    if (a.points.size() != b.points.size() || a.hulls.size() != b.hulls.size() ||
        a.lines.size() != b.lines.size())
        return false;
    constexpr float slack = 1e-3f;
    for (size_t i = 0; i < a.points.size(); i++)
        if (Vec2 gap = glm::abs(a.points[i] - b.points[i]); gap.x > slack || gap.y > slack) return false;
    for (size_t i = 0; i < a.hulls.size(); i++)
        if (a.hulls[i].count != b.hulls[i].count || std::abs(a.hulls[i].radius - b.hulls[i].radius) > slack)
            return false;
    return true;
}

// A grip, where there is one, replaces the collider's own friction, and its bounce likewise.
float frictionOf(const AnyCollider& collider) {
    return collider.grip ? collider.grip->friction : collider.friction;
}
float bounceOf(const AnyCollider& collider) {
    return collider.grip ? collider.grip->bounce : collider.bounce;
}

// Whether a contact may be solid on a platform that lets things through from below. `out` is the normal out
// of it.
bool carries(const AnyCollider& platform, b2Vec2 out, float gap, float sinking) {
    if (!platform.object().get<OneWay>()) return true;
    Vec3 up = platform.object().up();
    // The normal must point within about 45 degrees of the platform's up. The body may be 0.05
    // deep plus what it sinks in this part of the step: sinking 0.3, it is still carried at a gap
    // of -0.3. Deeper than that, it was inside already and passes through.
    return out.x * up.x + out.y * up.y > 0.7f && gap > -0.05f - std::max(sinking, 0.0f);
}

// The solver fails on corners that hardly bend.
void dropStraight(std::vector<b2Vec2>& corners) {
    for (size_t i = 0; i < corners.size() && corners.size() > 2;) {
        const size_t count = corners.size();
        const b2Vec2 before = corners[(i + count - 1) % count], after = corners[(i + 1) % count];
        const float reach = std::max(b2Distance(before, after), b2_linearSlop);
        // The cross product divided by reach is the corner's distance from the line between its
        // neighbours. Of (0, 0), (1, 0), (2, 0), (2, 2) the second lies on that line and goes.
        if (std::abs(b2Cross(corners[i] - before, after - before)) > b2_linearSlop * reach) {
            i++;
        } else {
            corners.erase(corners.begin() + long(i));
            // Starts over, since the corners beside the lost one have new neighbours. At two
            // corners it stops.
            i = 0;
        }
    }
}

AnyCollider& colliderOf(const b2Fixture* fixture) {
    // Reads back what addFixture stored, which must be a pointer to exactly this type.
    return *reinterpret_cast<AnyCollider*>(const_cast<b2Fixture*>(fixture)->GetUserData().pointer);
}
}  // namespace

// The unit is how many of the solver's lengths make one of the world's: values are multiplied by
// it going in and divided coming out. The ground is an empty body that stands still, and step
// counts on it being there.
Solver2D::Solver2D(float unit) : unit(unit) {
    b2BodyDef def;
    ground = world.CreateBody(&def);
    world.SetContactListener(this);
    world.SetDestructionListener(this);
    world.SetAutoClearForces(false);  // they act through all parts of a step
}

void Solver2D::drop(Collider& collider) {
    if (!collider.base) return;
    // Destroying a base of its own takes the fixtures with it, and goes through the solver that
    // made it, which need not be this one. A body's base stays and loses just this collider's
    // fixtures.
    if (collider.ownBase) {
        collider.home->world.DestroyBody(collider.base);
    } else {
        for (b2Fixture* fixture : collider.fixtures) collider.base->DestroyFixture(fixture);
        if (collider.owner) collider.owner->reweigh = true;
    }
    collider.fixtures.clear();
    collider.base = nullptr;
    collider.ownBase = false;
}

void Solver2D::build(Collider& collider) {
    // Triggers, empty shapes, absent colliders and those whose body is not made yet have no
    // fixtures at all.
    bool solid = !collider.trigger && !collider.hulls.hulls.empty() && !collider.absent() &&
                 !(collider.owner && !collider.owner->made);
    // Lets go of the old base also when the collider has come to another solver or its body has
    // been made anew.
    if (!solid || (collider.base &&
                   (collider.home != this || (!collider.ownBase && collider.base != collider.owner->made))))
        drop(collider);
    if (!solid) return;

    // Where the base stands, as the objects show it.
    Vec2 place;
    float angle;
    if (collider.owner) {
        place = collider.owner->place;
        angle = collider.owner->angle;
    } else {
        const Object& object = collider.object();
        place = flat(object.position());
        // The angle is where the object's x axis points: an axis of (0, 1) gives 90 degrees.
        angle = degrees(std::atan2(object.matrix()[0].y, object.matrix()[0].x));
    }
    bool fresh = !collider.base;
    if (fresh) {
        collider.home = this;
        if (collider.owner) {
            collider.base = collider.owner->made;
        } else {
            b2BodyDef def;
            def.position = box2d(place * unit);
            def.angle = radians(angle);
            collider.base = world.CreateBody(&def);
            collider.ownBase = true;
        }
    } else if (collider.ownBase && (place != collider.basePlace || angle != collider.baseAngle)) {
        // Moves just a base that is the collider's own; that of a body is left alone here.
        collider.base->SetTransform(box2d(place * unit), radians(angle));
    }
    if (!fresh && collider.builtShape == collider.shapes) return;
    collider.builtShape = collider.shapes;
    collider.basePlace = place;
    collider.baseAngle = angle;

    // Swapped with the collider's last shape further down, so the memory of the lists goes round
    // instead of being allocated anew. Being static, it allows one build at a time.
    static Hulls seen;  // from the base
    seen.points.clear();
    seen.hulls = collider.hulls.hulls;
    seen.lines = collider.hulls.lines;
    b2Rot turned(radians(angle));
    for (Vec2 point : collider.hulls.points) {
        // Seen from the base, the points stay the same when the whole body moves or turns, and the
        // fixtures can stay. With unit 2 and a base at (3, 0) turned by 90 degrees, the point (3,
        // 1) becomes (2, 0).
        b2Vec2 local = b2MulT(turned, unit * box2d(point - place));
        seen.points.emplace_back(local.x, local.y);
    }
    for (auto& hull : seen.hulls) hull.radius *= unit;
    // Rounding alone must not count as a new shape, for destroying a fixture ends its contacts
    // too.
    if (!fresh && sameShape(seen, collider.built)) return;

    for (b2Fixture* fixture : collider.fixtures) collider.base->DestroyFixture(fixture);
    collider.fixtures.clear();
    std::swap(collider.built, seen);
    for (const auto& line : collider.built.lines) addLine(collider, line);
    // A shape that has lines is built from those alone; its hulls then serve the searches, not the
    // solver.
    if (collider.built.lines.empty())
        for (const auto& hull : collider.built.hulls)
            addHull(collider, collider.built.pointsOf(hull), hull.radius);
    // The fixtures have no density, so Box2D cannot find the weight from them; the owner is told
    // that its shapes have changed.
    if (collider.owner) collider.owner->reweigh = true;
}

void Solver2D::addFixture(Collider& collider, const b2Shape& shape) {
    b2FixtureDef def;
    // Box2D clones the shape, so callers may pass one from their own stack.
    def.shape = &shape;
    def.density = 0;
    def.restitutionThreshold = 0;  // slow things bounce too
    // Turned into AnyCollider before it becomes a number, because colliderOf reads it back as that
    // type and a base may have another address.
    def.userData.pointer = reinterpret_cast<uintptr_t>(static_cast<AnyCollider*>(&collider));
    collider.fixtures.push_back(collider.base->CreateFixture(&def));
}

void Solver2D::addHull(Collider& collider, std::span<const Vec2> points, float radius) {
    // A round hull is put together from a circle at each point and a polygon between them. Below
    // half the least size the circles are left out.
    if (radius > 0)
        for (Vec2 point : points) {
            if (radius < leastSize / 2) break;
            b2CircleShape circle;
            circle.m_p = box2d(point);
            circle.m_radius = radius;
            addFixture(collider, circle);
        }
    if (points.size() < 2) return;
    std::vector<b2Vec2> corners;
    if (points.size() == 2) {  // a capsule's middle
        Vec2 along = points[1] - points[0], out = normalized(Vec2(-along.y, along.x)) * radius;
        // A rectangle as wide as the circles at its ends: from (0, 0) to (4, 0) with radius 1 its
        // corners are (0, 1), (0, -1), (4, -1) and (4, 1). Without a radius it falls flat and ends
        // up as an edge below.
        for (Vec2 corner : {points[0] + out, points[0] - out, points[1] - out, points[1] + out})
            corners.push_back(box2d(corner));
    } else {
        for (Vec2 corner : points) corners.push_back(box2d(corner));
    }
    dropStraight(corners);
    float area = 0, around = 0;
    for (size_t i = 0; i < corners.size(); i++) {
        b2Vec2 a = corners[i], b = corners[(i + 1) % corners.size()];
        // Triangles fanned out from the first corner, with a sign that depends on the direction of
        // the corners, hence the abs below.
        area += b2Cross(a - corners[0], b - corners[0]) * 0.5f;
        around += b2Distance(a, b);
    }
    if (around < leastSize * 2) return;
    // For a long strip the area divided by the outline is about half its width, so this catches
    // strips thinner than about 0.005, and two corners left alone, whose area is 0.
    if (std::abs(area) / around < leastSize / 4) {  // as thin as a line
        // The ends are the lowest and highest by x, with a little of y mixed in so that an upright
        // line has two ends as well: (3, 0) and (3, 5) count as 3 and 3.005.
        auto [low, high] = std::minmax_element(corners.begin(), corners.end(), [](b2Vec2 a, b2Vec2 b) {
            return std::pair(a.x + a.y * 1e-3f, a.y) < std::pair(b.x + b.y * 1e-3f, b.y);
        });
        b2EdgeShape edge;
        edge.SetTwoSided(*low, *high);
        addFixture(collider, edge);
        return;
    }
    b2PolygonShape polygon;
    // Box2D takes no more than b2_maxPolygonVertices corners, so hulls must come here already cut
    // into pieces that small.
    polygon.Set(corners.data(), int32(corners.size()));
    addFixture(collider, polygon);
}

namespace {
// The solver copies a chain without its thickness.
struct ThickChain : b2ChainShape {
    b2Shape* Clone(b2BlockAllocator* allocator) const override {
        // A fixture keeps the clone made by this call, so a radius set on the original alone would
        // be lost.
        b2Shape* copy = b2ChainShape::Clone(allocator);
        copy->m_radius = m_radius;
        return copy;
    }
};
}  // namespace

// The solver's lines are smooth but solid from one side only, so an open one is laid in both directions.
void Solver2D::addLine(Collider& collider, const Hulls::Line& line) {
    std::vector<b2Vec2> points;
    for (int i = 0; i < line.count; i++) {
        b2Vec2 point = box2d(collider.built.points[line.first + i]);
        // Box2D does not accept neighbouring chain points that nearly coincide, so those too close
        // to the last one kept are skipped.
        if (points.empty() || b2Distance(points.back(), point) > leastSize) points.push_back(point);
    }
    if (line.closed)
        while (points.size() > 1 && b2Distance(points.back(), points.front()) <= leastSize) points.pop_back();
    if (points.size() < (line.closed ? 3 : 2)) return;
    // Still in the world's lengths, as build scales the radii of hulls but not those of lines.
    float radius = std::max(line.radius * unit, b2_polygonRadius);
    if (line.closed) {
        ThickChain chain;
        chain.CreateLoop(points.data(), int32(points.size()));
        chain.m_radius = radius;
        addFixture(collider, chain);
        return;
    }
    for (int side = 0; side < 2; side++) {
        ThickChain chain;
        size_t last = points.size() - 1;
        // The extra points carry the line straight on past its ends, so that it does not seem to
        // bend there: (0, 0) to (1, 0) goes on to (-1, 0) and (2, 0).
        chain.CreateChain(points.data(), int32(points.size()), 2 * points[0] - points[1],
                          2 * points[last] - points[last - 1]);
        chain.m_radius = radius;
        addFixture(collider, chain);
        // Reversed, the second chain faces the other way.
        std::reverse(points.begin(), points.end());
    }
}

void Solver2D::SayGoodbye(b2Joint* joint) {
    // Box2D destroys the joints of a body along with it. Clearing the pointer keeps the owner from
    // using one that is gone.
    if (auto* owner = reinterpret_cast<Joint*>(joint->GetUserData().pointer)) owner->made = nullptr;
}

// ---- The step

void Solver2D::PreSolve(b2Contact* contact, const b2Manifold*) {
    AnyCollider &a = colliderOf(contact->GetFixtureA()), &b = colliderOf(contact->GetFixtureB());
    if (!a.meets(b)) {
        // Holds for this one time; Box2D enables the contact again at its next update, so the
        // question is asked anew.
        contact->SetEnabled(false);
        return;
    }
    // A contact keeps the values mixed when it began, so they are set each time for changes to
    // take effect at once.
    contact->SetFriction(b2MixFriction(frictionOf(a), frictionOf(b)));
    contact->SetRestitution(b2MixRestitution(bounceOf(a), bounceOf(b)));

    b2WorldManifold manifold;
    contact->GetWorldManifold(&manifold);
    b2Vec2 coming = contact->GetFixtureA()->GetBody()->GetLinearVelocity() -
                    contact->GetFixtureB()->GetBody()->GetLinearVelocity();
    // How far the two approach each other in this part of the step; negative when they part.
    float sinking = b2Dot(coming, manifold.normal) * partTime;
    // The normal runs from a to b, so it points out of a, and turned round it points out of b.
    if (!carries(a, manifold.normal, manifold.separations[0], sinking) ||
        !carries(b, -manifold.normal, manifold.separations[0], sinking)) {
        contact->SetEnabled(false);
        return;
    }
    if (contact->GetRestitution() > 0) noteBounce(contact, manifold, partTime);
    b2Vec2 velocity = contact->GetFixtureB()->GetBody()->GetLinearVelocity() -
                      contact->GetFixtureA()->GetBody()->GetLinearVelocity();
    ColliderTouch touch{&a, &b, true};
    touch.point = Vec3(manifold.points[0].x, manifold.points[0].y, 0) / unit;
    touch.normal = Vec3(-manifold.normal.x, -manifold.normal.y, 0);
    touch.velocity = Vec3(velocity.x, velocity.y, 0) / unit;
    touch.points = contact->GetManifold()->pointCount;
    // The older collider becomes a, so that a pair looks the same whichever way the solver holds
    // it. Normal and speed turn with it: the normal points from b to a, the speed is that of b as
    // seen from a.
    if (a.age() > b.age()) {
        std::swap(touch.a, touch.b);
        touch.normal *= -1;
        touch.velocity *= -1;
    }
    // Taken before the look is added, so it is the index of that very look. PostSolve finds it by
    // the contact; an earlier look of the same contact stays in the list.
    latest[contact] = looks.size();
    looks.push_back({contact, touch});
}

void Solver2D::PostSolve(b2Contact* contact, const b2ContactImpulse* impulse) {
    // Contacts that PreSolve disabled are not solved and do not get here, so the look is there.
    ColliderTouch& touch = looks[latest[contact]].touch;
    for (int point = 0; point < impulse->count; point++)
        touch.impulse += impulse->normalImpulses[point] / unit;
}

void Solver2D::noteBounce(b2Contact* contact, const b2WorldManifold& manifold, float seconds) {
    b2Body *a = contact->GetFixtureA()->GetBody(), *b = contact->GetFixtureB()->GetBody();
    // Just a moving body against one that is not dynamic; two dynamic ones share the push and are
    // left to the solver.
    if ((a->GetType() == b2_dynamicBody) == (b->GetType() == b2_dynamicBody)) return;
    b2Body &ball = a->GetType() == b2_dynamicBody ? *a : *b, &other = &ball == a ? *b : *a;
    b2Vec2 normal = &ball == b ? manifold.normal : -manifold.normal;
    if (std::abs(b2Cross(manifold.points[0] - ball.GetWorldCenter(), normal)) > 1e-3f)
        return;  // it will spin
    if (other.GetLinearVelocity().LengthSquared() > 0 || other.GetAngularVelocity() != 0) return;

    // Speeds hold for the middle of a step. Found on its way, the ball has been pulled in this one already.
    Body* body = reinterpret_cast<Body*>(ball.GetUserData().pointer);
    Vec2 place(ball.GetPosition().x, ball.GetPosition().y), out(normal.x, normal.y);
    float pull = -glm::dot(body->pull, out), speed = -b2Dot(ball.GetLinearVelocity(), normal);
    // Unmoved since the part began, the ball gets half a part of pull added; found on its way, it
    // has half taken off.
    speed += pull * seconds * (place == body->before ? 0.5f : -0.5f);
    // Energy gives the speed at the touch: at 4 with a pull of 10, after falling 0.45, it is 16 +
    // 9 = 25, so 5. A bounce of 0.8 then sends it back at 4.
    float square = speed * speed + 2 * pull * glm::dot(body->before - place, out);
    if (speed < pull * seconds * 1.5f || square <= 0) return;  // it comes to rest
    bounces.push_back({body, place, out, contact->GetRestitution() * std::sqrt(square)});
}

void Solver2D::finishBounces(float seconds) {
    for (const Bounce& bounce : bounces) {
        auto same = [&](const Bounce& other) { return other.ball == bounce.ball; };
        // A ball that met several things in one part keeps the speed the solver gave it.
        if (std::count_if(bounces.begin(), bounces.end(), same) > 1) continue;
        b2Body& ball = *bounce.ball->made;
        Vec2 place(ball.GetPosition().x, ball.GetPosition().y);
        b2Vec2 normal(bounce.normal.x, bounce.normal.y), velocity = ball.GetLinearVelocity();
        float pull = -glm::dot(bounce.ball->pull, bounce.normal), now = b2Dot(velocity, normal);
        // The same sum on the way up: leaving at 4 against a pull of 10 and risen by 0.35, it has
        // 16 - 7 = 9 left, so 3.
        float square = bounce.speed * bounce.speed - 2 * pull * glm::dot(place - bounce.place, bounce.normal);
        if (now <= 0 || square <= 0) continue;
        // Replaces the speed along the normal and leaves the rest. The half part of pull brings it
        // back to the middle of a step, as the solver keeps it.
        ball.SetLinearVelocity(velocity + (std::sqrt(square) + pull * seconds * 0.5f - now) * normal);
    }
}

void Solver2D::step(float seconds, std::vector<ColliderTouch>& touches) {
    // The one body is the ground, so there is nothing to move.
    if (world.GetBodyCount() == 1) return;
    float most = 1;
    for (const b2Body* body = world.GetBodyList(); body; body = body->GetNext()) {
        // The fastest body sets the number of parts for all: at speed 200 and 0.02 seconds it goes
        // 4, which divided by 1.8 is 2.2 and needs 3 parts.
        most = std::max(most, body->GetLinearVelocity().Length() * seconds / longestMove);
        most = std::max(most, std::abs(body->GetAngularVelocity()) * seconds / largestTurn);
    }
    int parts = int(std::ceil(std::min(most, mostParts)));
    // Cleared once for the whole step, since touches are gathered over all its parts, while
    // bounces belong to a single part.
    looks.clear();
    latest.clear();
    partTime = seconds / float(parts);
    for (int part = 0; part < parts; part++) {
        bounces.clear();
        // Taken from the solver as it is, without converting, because noteBounce compares it for
        // exact equality.
        for (Body* body : physics2D().bodies)
            if (body->home == this) body->before = {body->made->GetPosition().x, body->made->GetPosition().y};
        world.Step(partTime, 8, 3);
        finishBounces(partTime);
    }
    world.ClearForces();

    // One touch for each pair of colliders: the speed from its first contact, the points from the last look
    // at each.
    std::stable_sort(looks.begin(), looks.end(), [](const Look& x, const Look& y) {
        return std::pair(x.touch.a->age(), x.touch.b->age()) < std::pair(y.touch.a->age(), y.touch.b->age());
    });
    for (size_t i = 0; i < looks.size();) {
        ColliderTouch touch = looks[i].touch;
        touch.points = 0;
        touch.impulse = 0;
        size_t end = i;
        for (; end < looks.size() && looks[end].touch.a == touch.a && looks[end].touch.b == touch.b; end++) {
            // Points count from the last look of each contact, impulses from all: one seen three
            // times with 2 points and another once with 1 make 3 points, not 7.
            bool last = true;
            for (size_t later = end + 1; last && later < looks.size() && looks[later].touch.a == touch.a &&
                                         looks[later].touch.b == touch.b;
                 later++)
                last = looks[later].contact != looks[end].contact;
            if (last) touch.points += looks[end].touch.points;
            touch.impulse += looks[end].touch.impulse;
        }
        touches.push_back(touch);
        i = end;
    }
}
