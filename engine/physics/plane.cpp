/*
 * Keeps the flat colliders and bodies and steps them in two separate worlds, one for what lies on
 * the screen and one for the rest. A step refreshes owners and shapes, places the bodies, builds
 * the colliders into the worlds, drives the bodies and prepares the joints before either world is
 * solved. Then the poses are written back, and overlaps with triggers are sought here, not in the
 * worlds. All touches of a step gather in one list, told when the step is over. Added or removed
 * bodies, added colliders and changed parents only mark the grouping as stale; the next refresh
 * sorts it out.
 */
#include "engine/physics/plane.h"

#include "engine/physics/physics.h"
#include "engine/world/rectangle.h"
#include "engine/world/time.h"

Plane& plane() {
    static Plane& all = *new Plane;  // outlives class-wide objects
    return all;
}

namespace {
// Gives the outermost object with a rectangle: the walk goes on to the root and each find replaces
// the one before. Null when there is none.
const Object* canvasOf(const Object& object) {
    const Object* canvas = nullptr;
    for (const Object* at = &object; at; at = at->parent().get())
        if (at->rectangle()) canvas = at;
    return canvas;
}

// A canvas on the screen is measured in pixels; one before a camera is as small as the things around it.
bool liesOnScreen(const Object* canvas) { return canvas && glm::length(Vec3(canvas->matrix()[0])) > 0.2f; }
}  // namespace

void Plane::add(Collider& collider) {
    auto younger = [](const Collider* a, const Collider* b) { return a->age() < b->age(); };
    // The list stays sorted by age, so colliders are built and searched in the same order however
    // often they are switched off and on.
    colliders.insert(std::upper_bound(colliders.begin(), colliders.end(), &collider, younger), &collider);
    regrouped = false;
}

// The grouping stays valid, since no other collider's owner depends on this one.
void Plane::remove(Collider& collider) {
    std::erase(colliders, &collider);
    FlatWorld::drop(collider);
}

void Plane::add(Body& body) {
    bodyOf[&body.object()] = &body;
    bodies.push_back(&body);
    regrouped = false;
}

void Plane::remove(Body& body) {
    drop(body);
    // Another body on the same object may have taken over the entry, and that one must stay.
    if (auto found = bodyOf.find(&body.object()); found != bodyOf.end() && found->second == &body) bodyOf.erase(found);
    std::erase(bodies, &body);
    regrouped = false;
}

void Plane::drop(Body& body) {
    if (body.home) body.home->drop(body);
}

// Which body and which canvas each collider belongs to.
void Plane::regroup() {
    // Starts at the given object itself, so a collider beside a body belongs to it. The depth
    // count below starts at the parent, or a body would find itself for ever.
    auto bodyAbove = [&](const Object* at) -> Body* {
        for (; at; at = at->parent().get())
            if (auto found = bodyOf.find(at); found != bodyOf.end()) return found->second;
        return nullptr;
    };
    for (Body* body : bodies) {
        body->depth = 0;
        for (Body* above = body; (above = bodyAbove(above->object().parent().get()));) body->depth++;
        body->reweigh = true;
    }
    // Brings bodies before those below them, so that the loops of the step reach a parent first.
    // Equal depths keep their order.
    std::stable_sort(bodies.begin(), bodies.end(), [](const Body* a, const Body* b) { return a->depth < b->depth; });
    for (Collider* collider : colliders) {
        Body* owner = bodyAbove(&collider->object());
        // What was built for the old owner leaves the world now; the next build puts it under the
        // new one.
        if (collider->owner != owner) {
            FlatWorld::drop(*collider);
            collider->owner = owner;
        }
        collider->canvas = canvasOf(collider->object());
        collider->onScreen = liesOnScreen(collider->canvas);
    }
}

// The order matters: removing a body marks the grouping as stale, regrouping sets each collider's
// canvas, and the collider's own refresh reads that canvas. The first loop runs backwards because
// remove() shortens the list.
void Plane::refresh() {
    // A body that is being destroyed leaves its colliders to the next one above at once.
    for (size_t i = bodies.size(); i-- > 0;)
        if (bodies[i]->doomed() && !bodies[i]->object().doomed()) remove(*bodies[i]);
    if (!regrouped || knownParents != Object::parentChanges()) {
        knownParents = Object::parentChanges();
        regrouped = true;
        regroup();
    }
    for (Collider* collider : colliders) collider->refresh();
}

FlatWorld& Plane::homeOf(const Object& object) { return liesOnScreen(canvasOf(object)) ? *screen : *open; }

// Does for a single body what step() does for all of them before solving, with no time passing. An
// inactive or doomed body is left alone.
void Plane::ready(Body& body) {
    refresh();
    if (!body.active() || body.doomed()) return;
    FlatWorld& home = homeOf(body.object());
    home.place(body);
    for (Collider* collider : colliders)
        if (collider->owner == &body) home.build(*collider);
    if (body.made) home.drive(body, 0);
}

void Plane::restart() {
    // Everything leaves the old worlds before they are replaced, because drop() goes through
    // body.home. Bodies and colliders stay listed, and the next step puts them into the new
    // worlds.
    for (Body* body : bodies) drop(*body);
    for (Collider* collider : colliders) FlatWorld::drop(*collider);
    open = std::make_unique<FlatWorld>(1);
    screen = std::make_unique<FlatWorld>(0.01f);
}

void Plane::step(std::vector<Touch>& touches) {
    refresh();
    float seconds = stepTime();
    for (Body* body : bodies) {
        if (body->active() && !body->doomed()) homeOf(body->object()).place(*body);
        else drop(*body);
    }
    // All bodies must be placed by now: a collider follows its owner into the owner's world, and
    // only one without a placed owner goes by its canvas.
    for (Collider* collider : colliders) {
        FlatWorld* home = collider->owner ? collider->owner->home : nullptr;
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
        // How far the solver moved the owner in this step; findOverlaps() uses it to catch what
        // was passed on the way. The refresh after it brings the hulls to the new pose.
        collider->travel = collider->owner && collider->owner->made ? collider->owner->travel : Vec2(0);
        collider->refresh();
    }
    findOverlaps(touches);
}

// By sorting along x: neighbours are the only ones that can touch.
void Plane::findOverlaps(std::vector<Touch>& touches) {
    struct Item {
        Area box;
        Collider* collider;
        bool heard;
    };
    // Static to keep its memory from step to step; the content is rebuilt each time.
    static std::vector<Item> items;
    items.clear();
    for (Collider* collider : colliders) {
        if (collider->absent() || collider->hulls.hulls.empty()) continue;
        Area box = collider->hulls.box;
        // Stretches the box back over the way it came: one from 4 to 5 that travelled 3 to the
        // right becomes 1 to 5.
        if (collider->travel != Vec2(0)) {
            box.min = glm::min(box.min, box.min - collider->travel);
            box.max = glm::max(box.max, box.max - collider->travel);
        }
        items.push_back({box, collider, touches::heard(*collider)});
    }
    // Age breaks ties, so that equal edges do not leave the order to chance.
    std::sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
        return a.box.min.x != b.box.min.x ? a.box.min.x < b.box.min.x : a.collider->age() < b.collider->age();
    });
    for (size_t i = 0; i < items.size(); i++) {
        const Item& one = items[i];
        // With the left edges sorted, the first item that begins beyond the right edge of this one
        // ends the search, as all later ones begin there or further on.
        for (size_t j = i + 1; j < items.size() && items[j].box.min.x <= one.box.max.x; j++) {
            const Item& two = items[j];
            if (two.box.min.y > one.box.max.y || one.box.min.y > two.box.max.y) continue;
            if (!(one.heard || two.heard)) continue;
            Collider &a = *one.collider, &b = *two.collider;
            // Pairs without a trigger are not noted here. Colliders of one body are skipped too,
            // but two without a body are not taken for parts of the same one.
            if (!(a.trigger || b.trigger) || a.onScreen != b.onScreen || (a.owner && a.owner == b.owner)) continue;
            if (!a.meets(b) || !Collider::overlapped(a, b)) continue;
            // The order along x can flip when two pass each other. Ordering by age names the pair
            // the same way in every step.
            if (a.age() < b.age()) touches.push_back({&a, &b});
            else touches.push_back({&b, &a});
        }
    }
}

// ---- Colliders

void Collider::enabled() {
    // Forced, as the pose may be unchanged since the collider was last on.
    refresh(true);
    plane().add(*this);
}

void Collider::disabled() {
    plane().remove(*this);
    AnyCollider::disabled();
}

Ref<Component> Collider::body() const { return owner; }

bool Collider::absent() const { return doomed() || (owner && !owner->active()); }

Area Collider::ownArea() const {
    const Rectangle* rectangle = object().rectangle();
    return rectangle ? rectangle->area() : Area::around({0, 0}, {1, 1});
}

// Rebuilds the hulls only when the form, the offset or the object's pose has changed, so calling
// it before every query is cheap.
void Collider::refresh(bool force) {
    uint32_t now = object().poseStamp();
    if (!reshaped() && knownOffset == offset && pose == now && !force) return;
    pose = now;
    knownOffset = offset;
    onScreen = liesOnScreen(canvas);
    const Mat4& matrix = object().matrix();
    Placing placing{flat(Vec3(matrix[0])), flat(Vec3(matrix[1])), flat(Vec3(matrix[3]))};
    // The offset goes through the object's axes, so it turns and scales with the object.
    placing.at = placing(offset);
    shapes++;
    hulls.clear();
    shape(hulls, placing);
    hulls.finish();
    // Without hulls the collider drops out of findOverlaps(), and its unsound box never reaches
    // the sorting there.
    if (!isSound(hulls.box.min) || !isSound(hulls.box.max)) hulls.clear();
}

// Now or anywhere on the way that the solver moved them in this step.
bool Collider::overlapped(const Collider& a, const Collider& b) {
    if (overlap(a.hulls, b.hulls)) return true;
    Vec2 way = a.travel - b.travel;
    Vec2 size = glm::min(a.hulls.box.size(), b.hulls.box.size());
    // The way is swept only when it is longer than a quarter of the smaller side: for a side of
    // 0.4, beyond 0.1. The sweep runs backwards, from where a stands now to where it came from,
    // relative to b.
    return glm::length(way) > std::min(size.x, size.y) * 0.25f && meetMoving(b.hulls, a.hulls, -way).has_value();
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
    plane().refresh();
    return active() && other.active() && !absent() && !other.absent() && onScreen == other.onScreen &&
           overlap(hulls, other.hulls);
}

std::vector<Ref<Collider>> Collider::touching(int most) {
    std::vector<Ref<Collider>> found;
    plane().refresh();
    if (!active() || absent()) return found;
    for (Collider* other : plane().colliders) {
        // Checked before each candidate, so a limit of zero gives an empty list.
        if (int(found.size()) >= most) break;
        if (other == this || (owner && other->owner == owner) || other->onScreen != onScreen) continue;
        if (!other->absent() && meets(*other) && overlap(hulls, other->hulls)) found.emplace_back(other);
    }
    return found;
}

// ---- The step

namespace {
// Touches are told only after the step, when all poses are written back and the lists are no
// longer being walked.
void stepPhysics() {
    std::vector<Touch> now;
    plane().step(now);
    touches::tell(now);
}
PhaseHook stepHook(Phase::physics, 0, stepPhysics);
PhaseHook leaveHook(Phase::sceneLeft, 0, [] { plane().restart(); });
}  // namespace
