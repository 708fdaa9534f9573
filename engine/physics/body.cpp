/*
 * Game code writes speeds, forces and goals into a body, and the solver takes them in and gives
 * the result back. For each step, place() brings the object's pose into Box2D, drive() hands over
 * speed and forces, and writeBack() returns place, turn and speed. Box2D's lengths are the game's
 * times unit, and its angles are radians where the game has degrees. The known values, pose, place
 * and angle record what was exchanged last, so that later writes by the game stand out.
 */
#include "engine/physics/body.h"

#include "engine/physics/physics.h"
#include "engine/physics/physics2d.h"

FIELDS_HERE(Body)

namespace {
// By the direction in which up points, so that pictures flipped about y keep theirs.
float angleOf(const Quat& turn) {
    // Without a turn, up is (0, 1) and gives 0; a quarter turn counter-clockwise makes it (-1, 0)
    // and gives 90.
    Vec3 up = turn * Vec3(0, 1, 0);
    return degrees(std::atan2(-up.x, up.y));
}

float cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
}  // namespace

void Body::created() { physics2D().add(*this); }

void Body::disabled() {
    physics2D().drop(*this);
    velocity = force = Vec2(0);
    spin = torque = 0;
    goal.reset();
    goalAngle.reset();
    if (!object().shown()) return;
    // Only switched off: its colliders are still there. Whoever hears of it may destroy this body.
    for (const Ref<Collider>& collider : physics2D().collidersOf(*this))
        if (collider) touches::drop(*collider);
}

void Body::destroyed() { physics2D().remove(*this); }

void Body::settle() {
    if (type == knownType) return;
    knownType = type;
    // A speed still equal to the one given out last is left over from the old type and goes; one
    // written since then differs and stays, whether it was set before or after the type.
    if (velocity == knownVelocity) velocity = Vec2(0);
    if (spin == knownSpin) spin = 0;
}

void Body::addForce(Vec2 by) { force += by; }

void Body::addForceAt(Vec2 by, Vec2 point) {
    force += by;
    // Counter-clockwise is positive: a force of (0, 3) applied (2, 0) away from the center adds 6.
    torque += cross(point - worldCenter(), by);
}

void Body::addTorque(float by) { torque += by; }

void Body::addImpulse(Vec2 impulse) {
    // Must come before the speed changes: afterwards the old speed would no longer equal the known
    // one and would survive a change of type.
    settle();
    if (type == BodyType::dynamic) velocity += impulse / mass;
}

void Body::addTurnImpulse(float impulse) {
    settle();
    physics2D().ready(*this);
    // The quotient is in radians: an impulse of 1 at inertia 1 adds about 57.3 degrees a second.
    if (type == BodyType::dynamic && !freezeTurn) spin += degrees(impulse / inertia);
}

Vec2 Body::worldCenter() {
    physics2D().ready(*this);
    // Only dynamic bodies are given mass data by the solver's weigh(), so for others the center
    // comes from the object.
    if (!made || type != BodyType::dynamic)
        return center ? flat(object().toWorld(deep(*center))) : flat(object().position());
    b2Vec2 place = made->GetWorldCenter();
    return Vec2(place.x, place.y) / home->unit;
}

void Body::weigh() {
    physics2D().ready(*this);
    if (area > 0) mass = area;
}

// ---- With the solver

void Solver2D::place(Body& body) {
    // A body is in one solver at a time; its pointers into the old world have to go before it's
    // made in this one.
    if (body.home && body.home != this) body.home->drop(body);
    body.settle();
    Object& object = body.object();
    constexpr b2BodyType types[] = {b2_dynamicBody, b2_kinematicBody, b2_staticBody};
    b2BodyType type = types[int(body.type)];
    // An unchanged stamp means that nobody moved the object since the last exchange, and the
    // costlier comparison is left out.
    if (uint32_t now = object.poseStamp(); !body.made || now != body.pose) {
        Vec2 place = flat(object.position());
        Quat turn = object.turn();
        float angle = angleOf(turn);
        if (!isSound(place) || !std::isfinite(angle)) return drop(body);
        if (!body.made) {
            b2BodyDef def;
            def.type = type;
            def.position.Set(place.x * unit, place.y * unit);
            def.angle = radians(angle);
            def.userData.pointer = reinterpret_cast<uintptr_t>(&body);
            def.allowSleep = false;  // everything around may be moved by hand
            body.made = world.CreateBody(&def);
            body.home = this;
            body.reweigh = true;
        } else if (place != body.place || std::abs(angle - body.angle) > 1e-3f) {
            b2Vec2 to = body.made->GetPosition();
            float turned = body.made->GetAngle();
            // Only what the game changed is overwritten; the other value keeps the solver's own
            // precision instead of a rounded copy.
            if (place != body.place) to.Set(place.x * unit, place.y * unit);
            if (std::abs(angle - body.angle) > 1e-3f)
                turned += std::remainder(radians(angle) - turned, 2 * pi);
            body.made->SetTransform(to, turned);
            // The rail is anchored at the old place and would pull the body back; drive() makes a
            // new one here.
            if (body.rail) world.DestroyJoint(std::exchange(body.rail, nullptr));
        }
        body.place = place;
        body.angle = angle;
        // What the plane can't express, such as a flip about y, is kept aside, and writeBack()
        // multiplies it back in.
        body.tilt = turnAbout({0, 0, 1}, -angle) * turn;
        body.pose = now;
    }
    if (body.made->GetType() != type) {
        body.made->SetType(type);
        // Box2D works out its own mass data when the type changes, so ours must be written again.
        body.reweigh = true;
    }
}

// The solver weighs by density; here mass is a number of its own, and colliders only say how it is spread.
void Solver2D::weigh(Body& body) {
    auto settings = std::tuple(body.mass, body.freezeTurn, body.center);
    if (!body.reweigh && settings == body.weighed) return;
    body.reweigh = false;
    body.weighed = settings;

    Vec2 middle{0};
    float area = 0, spread = 0;  // about the object's place
    auto add = [&](float size, Vec2 at, float own) {
        area += size;
        middle += size * at;
        // Moves each part's own spread to the common point by adding area times squared distance.
        spread += own + size * glm::dot(at, at);
    };
    Bounds2D around{Vec2(1e30f), Vec2(-1e30f)};
    for (const Collider* collider : physics2D().colliders) {
        if (collider->owner != &body) continue;
        around.min = glm::min(around.min, collider->hulls.box.min - body.place);
        around.max = glm::max(around.max, collider->hulls.box.max - body.place);
        for (const auto& hull : collider->hulls.hulls) {
            auto points = collider->hulls.pointsOf(hull);
            if (hull.radius > 0) {
                // A round hull with two points is a capsule: its two half circles count as one
                // circle in the middle, plus the rectangle between. Ends 2 apart with radius 0.5
                // give 0.785 + 2.
                float circle = pi * hull.radius * hull.radius;
                Vec2 first = points.front() - body.place, last = points.back() - body.place;
                add(circle, (first + last) * 0.5f, circle * hull.radius * hull.radius * 0.5f);
                float length = glm::distance(first, last), width = 2 * hull.radius;
                if (points.size() == 2)
                    add(length * width, (first + last) * 0.5f,
                        length * width * (length * length + width * width) / 12);
            }
            // Cuts the hull into a fan of triangles around its first corner; with one or two
            // points there is none.
            for (size_t i = 1; i + 1 < points.size(); i++) {
                Vec2 a = points[0] - body.place, b = points[i] - body.place, c = points[i + 1] - body.place;
                float size = std::abs(cross(b - a, c - a)) * 0.5f;
                Vec2 at = (a + b + c) / 3.0f;
                // The corners' squared distances from the triangle's middle, summed. Corners (0,
                // 0), (1, 0) and (0, 1) give 4/3, and with area 0.5 a spread of 1/18.
                float square = glm::dot(a, a) + glm::dot(b, b) + glm::dot(c, c) - 3 * glm::dot(at, at);
                add(size, at, size * square / 12);
            }
        }
    }
    body.area = area;
    if (area > 0) {
        middle /= area;
        spread /= area;
    } else {  // lines alone, or nothing
        // Lines are weighed as the box around them; without any collider it's a box one solver
        // length wide.
        Vec2 size = around.min.x <= around.max.x ? around.size() : Vec2(1 / unit);
        middle = around.min.x <= around.max.x ? around.center() : Vec2(0);
        spread = std::max(glm::dot(size, size) / 12, 1e-4f) + glm::dot(middle, middle);
    }
    float own = spread - glm::dot(middle, middle);
    if (body.center) middle = flat(body.object().toWorld(deep(*body.center))) - body.place;
    // The solver takes away again what the distance adds, and ends the app if rounding leaves nothing.
    own = std::max({own, 1e-9f, 1e-6f * glm::dot(middle, middle)});
    float mass = std::max(body.mass, 1e-6f);
    body.inertia = mass * own;

    body.made->SetFixedRotation(body.freezeTurn);
    b2Rot turned(radians(body.angle));
    b2MassData data;
    data.mass = mass;
    // The middle was measured along the world's axes, while Box2D wants it along the body's own.
    data.center = unit * b2MulT(turned, b2Vec2(middle.x, middle.y));
    // Box2D expects the inertia about the body's origin, hence the added distance.
    data.I = mass * (own * unit * unit + b2Dot(data.center, data.center));
    body.made->SetMassData(&data);
}

void Solver2D::drive(Body& body, float seconds) {
    b2Body& made = *body.made;
    if (body.type == BodyType::dynamic) weigh(body);
    if (body.type == BodyType::fixed) return;

    if (!isSound(body.velocity)) body.velocity = Vec2(0);
    if (!std::isfinite(body.spin)) body.spin = 0;
    if (body.freezeX) body.velocity.x = 0;
    if (body.freezeY) body.velocity.y = 0;
    if (body.freezeTurn) body.spin = 0;
    made.SetLinearVelocity({body.velocity.x * unit, body.velocity.y * unit});
    made.SetAngularVelocity(radians(body.spin));
    // The forces stay piled up for the call that really makes a step.
    if (seconds == 0) return;  // only to be asked

    if (body.goal) {
        // The speed that covers the whole way in just this step: 3 solver lengths in 0.02 seconds
        // make 150 a second.
        Vec2 way = (*body.goal * unit - Vec2(made.GetPosition().x, made.GetPosition().y)) / seconds;
        made.SetLinearVelocity({way.x, way.y});
    }
    if (body.goalAngle)
        made.SetAngularVelocity(std::remainder(radians(*body.goalAngle) - made.GetAngle(), 2 * pi) / seconds);

    float mass = std::max(body.mass, 1e-6f);
    // Gravity isn't divided by mass, so heavy and light bodies fall alike.
    body.pull =
        body.type == BodyType::dynamic ? (::gravity() * body.gravity + body.force / mass) * unit : Vec2(0);
    made.ApplyForceToCenter({body.pull.x * mass, body.pull.y * mass}, true);
    made.ApplyTorque(body.torque * unit * unit, true);
    made.SetLinearDamping(body.drag);
    made.SetAngularDamping(body.spinDrag);
    // From 0.2 solver lengths a step on, Box2D also sweeps the body against other dynamic ones,
    // which it might otherwise jump over.
    made.SetBullet(glm::length(body.velocity) * unit * seconds > 0.2f);
    body.force = Vec2(0);
    body.torque = 0;

    // Freezing a direction: the body rides on a rail along the other one.
    bool railed = body.type == BodyType::dynamic && body.freezeX != body.freezeY;
    // A wheel joint leaves one direction and turning free, a revolute joint only turning.
    bool pinned = body.type == BodyType::dynamic && body.freezeX && body.freezeY;
    b2JointType wanted = pinned ? e_revoluteJoint : e_wheelJoint;
    if (body.rail && (!(railed || pinned) || body.rail->GetType() != wanted))
        world.DestroyJoint(std::exchange(body.rail, nullptr));
    if (railed && !body.rail) {
        b2WheelJointDef def;
        def.Initialize(ground, &made, made.GetPosition(), body.freezeX ? b2Vec2(0, 1) : b2Vec2(1, 0));
        // Otherwise Box2D lets two joined bodies pass through each other.
        def.collideConnected = true;
        body.rail = world.CreateJoint(&def);
    } else if (pinned && !body.rail) {
        b2RevoluteJointDef def;
        def.Initialize(ground, &made, made.GetPosition());
        def.collideConnected = true;
        body.rail = world.CreateJoint(&def);
    }
    body.startPlace = {made.GetPosition().x, made.GetPosition().y};
    body.startAngle = made.GetAngle();
}

void Solver2D::drop(Body& body) {
    if (!body.made) return;
    // Box2D frees the fixtures along with their body, so colliders have to let go of them first.
    for (Collider* collider : physics2D().colliders)
        if (collider->base == body.made) drop(*collider);
    world.DestroyBody(std::exchange(body.made, nullptr));  // with its joints
    body.rail = nullptr;
    body.home = nullptr;
}

void Body::writeBack() {
    travel = Vec2(0);
    if (type == BodyType::fixed) return;
    Vec2 now(made->GetPosition().x, made->GetPosition().y);
    Object& owner = object();
    if (!isSound(now) ||
        !std::isfinite(made->GetAngle())) {  // thrown out of the world: begins anew where it was
        velocity = Vec2(0);
        spin = 0;
        return home->drop(*this);
    }
    // An unmoved body leaves its object unwritten, so rounding can't make it creep.
    if (now != startPlace) {
        travel = (now - startPlace) / home->unit;
        Vec2 to = now / home->unit;
        // Joints give way a little; the old coordinate keeps a frozen direction exact.
        if (freezeX) to.x = place.x;
        if (freezeY) to.y = place.y;
        owner.setPosition(to);
    }
    if (made->GetAngle() != startAngle) owner.setTurn(turnAbout({0, 0, 1}, degrees(made->GetAngle())) * tilt);
    // The speed towards a goal was only a means for this step, so the game's own speed stays as it
    // was.
    if (!goal) velocity = Vec2(made->GetLinearVelocity().x, made->GetLinearVelocity().y) / home->unit;
    if (!goalAngle) spin = degrees(made->GetAngularVelocity());
    goal.reset();
    goalAngle.reset();
    knownVelocity = velocity;
    knownSpin = spin;
}

void Body::notePose() {
    if (uint32_t now = object().poseStamp(); now != pose) {
        // Takes the present pose as known; otherwise place() would mistake the solver's own
        // movement for a write by the game.
        pose = now;
        place = flat(object().position());
        angle = angleOf(object().turn());
    }
}
