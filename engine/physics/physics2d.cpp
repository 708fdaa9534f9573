#include "engine/physics/physics2d.h"

#include "engine/physics/physics.h"
#include "engine/world/rectangle.h"
#include "engine/world/time.h"

Physics2D& physics2D() {
    static Physics2D& all = *new Physics2D;  // outlives class-wide objects
    return all;
}

namespace {
const Object* canvasOf(const Object& object) {
    const Object* canvas = nullptr;
    for (const Object* at = &object; at; at = at->parent().get())
        if (at->rectangle()) canvas = at;
    return canvas;
}

// A canvas on the screen is measured in pixels; one before a camera is as small as the things around it.
bool liesOnScreen(const Object* canvas) { return canvas && glm::length(Vec3(canvas->matrix()[0])) > 0.2f; }
}  // namespace

void Physics2D::drop(Body& body) {
    if (body.home) body.home->drop(body);
}

void Physics2D::joined(Collider& collider) {
    collider.canvas = canvasOf(collider.object());
    collider.onScreen = liesOnScreen(collider.canvas);
}

Solver2D& Physics2D::homeOf(const Object& object) { return liesOnScreen(canvasOf(object)) ? *screen : *open; }

void Physics2D::ready(Body& body) {
    refresh();
    if (!body.active() || body.doomed()) return;
    Solver2D& home = homeOf(body.object());
    home.place(body);
    for (Collider* collider : colliders)
        if (collider->owner == &body) home.build(*collider);
    if (body.made) home.drive(body, 0);
}

void Physics2D::restart() {
    for (Body* body : bodies) drop(*body);
    for (Collider* collider : colliders) drop(*collider);
    open = std::make_unique<Solver2D>(1);
    screen = std::make_unique<Solver2D>(0.01f);
}

void Physics2D::step(std::vector<ColliderTouch>& touches) {
    refresh();
    float seconds = stepTime();
    for (Body* body : bodies) {
        if (body->active() && !body->doomed()) homeOf(body->object()).place(*body);
        else drop(*body);
    }
    for (Collider* collider : colliders) {
        Solver2D* home = collider->owner ? collider->owner->home : nullptr;
        (home ? *home : collider->onScreen ? *screen : *open).build(*collider);
    }
    for (Body* body : bodies)
        if (body->made) body->home->drive(*body, seconds);
    for (Joint* joint : joints) joint->prepare();
    open->step(seconds, touches);
    screen->step(seconds, touches);

    for (Body* body : bodies)
        if (body->made) body->writeBack();
    for (Body* body : bodies)
        if (body->made) body->notePose();
    for (Collider* collider : colliders) {
        collider->travel = collider->owner && collider->owner->made ? collider->owner->travel : Vec2(0);
        collider->refresh();
    }

    static std::vector<touches::Spot> spots;
    spots.clear();
    for (Collider* collider : colliders) {
        if (collider->absent() || collider->hulls.hulls.empty()) continue;
        Bounds2D box = collider->hulls.box;
        Vec2 from = -collider->travel;
        box = {glm::min(box.min, box.min + from), glm::max(box.max, box.max + from)};
        spots.push_back({{deep(box.min), deep(box.max)}, collider, &collider->bearer(), collider->onScreen});
    }
    touches::findOverlaps(
        spots,
        [](const AnyCollider& a, const AnyCollider& b) {
            return Collider::overlapped(static_cast<const Collider&>(a), static_cast<const Collider&>(b));
        },
        touches);
}

// ---- Colliders

void Collider::enabled() {
    pose = object().poseStamp() - 1;
    refresh();
    physics2D().add(*this);
}

void Collider::disabled() {
    physics2D().remove(*this);
    AnyCollider::disabled();
}

Ref<Component> Collider::body() const { return owner; }

bool Collider::absent() const { return doomed() || (owner && !owner->active()); }

Bounds2D Collider::ownArea() const {
    const Rectangle* rectangle = object().rectangle();
    return rectangle ? rectangle->area() : Bounds2D::around({0, 0}, {1, 1});
}

void Collider::refresh(bool moved) {
    if (!reshaped() && knownOffset == offset && !(moved && pose != object().poseStamp())) return;
    pose = object().poseStamp();
    knownOffset = offset;
    onScreen = liesOnScreen(canvas);
    const Mat4& matrix = object().matrix();
    Placing2D placing{flat(Vec3(matrix[0])), flat(Vec3(matrix[1])), flat(Vec3(matrix[3]))};
    placing.at = placing(offset);
    shapes++;
    hulls.clear();
    shape(hulls, placing);
    hulls.finish();
    if (!isSound(hulls.box.min) || !isSound(hulls.box.max)) hulls.clear();
}

// Now or anywhere on the way that the solver moved them in this step.
bool Collider::overlapped(const Collider& a, const Collider& b) {
    if (overlap(a.hulls, b.hulls)) return true;
    Vec2 way = a.travel - b.travel;
    Vec2 size = glm::min(a.hulls.box.size(), b.hulls.box.size());
    return glm::length(way) > std::min(size.x, size.y) * 0.25f &&
           meetMoving(b.hulls, a.hulls, -way).has_value();
}

Bounds Collider::bounds() {
    refresh();
    return {deep(hulls.box.min, object().position().z), deep(hulls.box.max, object().position().z)};
}

bool Collider::contains(Vec2 point) {
    refresh();
    return ::contains(hulls, point);
}

Vec2 Collider::closestPoint(Vec2 point) {
    refresh();
    return ::closestPoint(hulls, point);
}

bool Collider::touches(Collider& other) {
    physics2D().refresh();
    return active() && other.active() && !absent() && !other.absent() && onScreen == other.onScreen &&
           overlap(hulls, other.hulls);
}

std::vector<Ref<Collider>> Collider::touching(int most) {
    std::vector<Ref<Collider>> found;
    physics2D().refresh();
    if (!active() || absent()) return found;
    for (Collider* other : physics2D().colliders) {
        if (int(found.size()) >= most) break;
        if (other == this || &other->bearer() == &bearer() || other->onScreen != onScreen) continue;
        if (!other->absent() && meets(*other) && overlap(hulls, other->hulls)) found.emplace_back(other);
    }
    return found;
}
