/*
 * Holds the tree, the components and the pose of objects. Each object stores its place, turn and
 * scale relative to its parent; the world matrix is only marked old by a change and made anew when
 * somebody asks. World values are set by converting them down through the ancestors into local
 * ones. Changes of the tree and of what is shown go through worldParts(), which has to hear of
 * them after the object's own fields are set.
 */
#include "engine/world/object.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/world/rectangle.h"
#include "engine/world/world_parts.h"

namespace {
Vec3 signsOf(Vec3 scale) { return {scale.x < 0 ? -1 : 1, scale.y < 0 ? -1 : 1, scale.z < 0 ? -1 : 1}; }

// The turn as it looks in a mirrored parent, and back.
Quat mirrored(const Quat& turn, Vec3 scale) {
    Vec3 s = signsOf(scale);
    // With scale (-1, 1, 1) `all` is -1, so x keeps its sign while y and z change theirs: a turn
    // about z runs backwards in the mirror, one about x does not. Doing it twice gives the first
    // turn again, so one function serves both ways.
    float all = s.x * s.y * s.z;
    return Quat(turn.w, all * s.x * turn.x, all * s.y * turn.y, all * s.z * turn.z);
}

Vec3 dividedBy(Vec3 v, Vec3 scale) {
    return {scale.x ? v.x / scale.x : 0, scale.y ? v.y / scale.y : 0, scale.z ? v.z / scale.z : 0};
}

template <class Test>
Object* findBelow(const Object& from, Test test) {
    for (Object* child : from.childList()) {
        if (child->doomed()) continue;
        if (test(*child)) return child;
    }
    return nullptr;
}
}  // namespace

// The loop over the children ends because each one takes itself out of `below` through the detach
// in its own destructor.
Object::~Object() {
    while (!below.empty()) delete below.back();
    // Routines end while all components still exist, since they may hold on to any of them.
    dropRoutinesOf(*this);
    for (size_t i = 0; i < parts.size(); i++) dropRoutinesOf(*parts[i]);
    while (!parts.empty()) {
        Component* last = parts.back();
        // Taken out first, so that nobody finds a half destroyed component through `parts`.
        parts.pop_back();
        worldParts().forget(*last);
        delete last;
    }
    worldParts().detach(*this);
}

void Object::setOn(bool on) {
    if (switchedOn == on) return;
    switchedOn = on;
    worldParts().update(*this);
}

void Object::setParent(Ref<Object> to, bool keepPose) {
    if (to.get() == above) {
        setLast();
        return;
    }
    // True for the object itself too, so it can't become its own parent. Without this the tree
    // would get a ring, and every walk upward would be endless.
    if (to && to->isBelow(*this)) {
        logError("{} can't hang below its own child {}", name, to->name);
        return;
    }
    // Read before the detach, since afterwards they would be worked out from the new parent.
    Vec3 place = position();
    Quat facing = turn();
    Mat4 old = matrix();

    worldParts().detach(*this);
    worldParts().attach(*this, to.get(), worldParts().active);
    poseChanged();
    if (keepPose) {
        setTurn(facing);
        for (int axis = 0; axis < 3; axis++) {
            Vec3 wanted(old[axis]);
            Vec3 inParent = above ? above->directionToLocal(wanted) : wanted;
            if (wanted != Vec3(0) && inParent == Vec3(0))
                continue;  // the parent is flat here: keep the local value
            // Undoes the parent and then the own turn, so setTurn has to come first. An axis 2
            // long in the world becomes 0.5 below an unturned parent of scale 4.
            localSize[axis] = (glm::conjugate(localRotation) * inParent)[axis];
        }
        poseChanged();
        setPosition(place);
    }
    if (rect) rect->refresh();
    worldParts().update(*this);
}

Object& Object::child(int number) const {
    if (number < 0 || number >= childCount())
        throw std::out_of_range(name + " has no child number " + std::to_string(number));
    return *below[number];
}

int Object::place() const {
    auto& all = worldParts().siblings(const_cast<Object&>(*this));
    return int(std::find(all.begin(), all.end(), this) - all.begin());
}

void Object::setPlace(int place) {
    auto& all = worldParts().siblings(*this);
    auto at = std::find(all.begin(), all.end(), this);
    if (at == all.end()) return;
    all.erase(at);
    // Clamped after the erase, so the size is the number of siblings without this one and the
    // largest place means the end.
    all.insert(all.begin() + std::clamp(place, 0, int(all.size())), this);
    worldParts().treeStamp++;
}

bool Object::isBelow(const Object& ancestor) const {
    for (const Object* at = this; at; at = at->above)
        if (at == &ancestor) return true;
    return false;
}

Object& Object::root() {
    Object* at = this;
    while (at->above) at = at->above;
    return *at;
}

Ref<Object> Object::find(std::string_view path) const {
    size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash);
    if (slash == path.npos) return findBelow(*this, [&](Object& child) { return child.name == first; });
    // Another branch of the same name may hold the rest.
    Ref<Object> found;
    // The test fails when a child has the right name but not the rest of the path, so the search
    // goes on with its next sibling.
    findBelow(*this, [&](Object& child) {
        return child.name == first && (found = child.find(path.substr(slash + 1)));
    });
    return found;
}

std::string Object::path() const { return above ? above->path() + "/" + name : name; }

Component& Object::add(const ClassInfo& info) {
    // The Rectangle has to be there before a component that relies on it is made.
    if (info.onRectangle && !rect) add(fields::Registered<Rectangle>::info);
    Component& made = WorldParts::addHidden(*this, info);
    if (&made == rect) rect->refresh();
    // In a hidden object the component gets neither created() nor enable here.
    if (isShown) {
        made.createDone = true;
        guarded(made, "created", [&] { made.created(); });
        if (made.active()) worldParts().enable(made);
    }
    return made;
}

bool Object::call(std::string_view operation, const Value& value) const {
    bool called = false;
    Ref<Object> alive = const_cast<Object*>(this);  // an operation may destroy it at once
    // Counted by index with the size read each time, since an operation may add components and
    // move the list.
    for (size_t i = 0; alive && i < parts.size(); i++) {
        Component& part = *parts[i];
        const Operation* found = part.isDoomed ? nullptr : part.classInfo().operation(operation);
        if (!found) continue;
        guarded(part, found->name.data(), [&] { found->call(part, value); });
        called = true;
    }
    return called;
}

// ---- Pose

Mat4 Object::localMatrix() const {
    glm::mat3 turned = glm::mat3_cast(localRotation);
    return Mat4(Vec4(turned[0] * localSize.x, 0), Vec4(turned[1] * localSize.y, 0),
                Vec4(turned[2] * localSize.z, 0), Vec4(localPlace, 1));
}

void Object::renewMatrix() const {
    world = above ? above->matrix() * localMatrix() : localMatrix();
    matrixOld = false;
    // Counts renewals, so equal stamps mean an unchanged world pose.
    stamp++;
}

// An object whose matrix is old has only old ones below it.
void Object::poseChanged() {
    if (matrixOld) return;
    matrixOld = true;
    poseChanges++;
    for (Object* child : below) child->poseChanged();
}

void Object::setLocalPosition(Vec3 position) {
    if (localPlace == position) return;
    localPlace = position;
    if (rect) rect->follow(position);
    poseChanged();
}

void Object::setPosition(Vec3 position) { setLocalPosition(above ? above->toLocal(position) : position); }

void Object::setLocalTurn(const Quat& turn) {
    localRotation = turn;
    anglesKnown = false;
    poseChanged();
}

Quat Object::turn() const {
    Quat turn = localRotation;
    // Goes up from the parent. The own scale has no part in it, but each ancestor's signs mirror
    // the turn gathered so far.
    for (const Object* at = above; at; at = at->above)
        turn = at->localRotation * mirrored(turn, at->localSize);
    return turn;
}

Quat Object::turnToLocal(Quat turn) const {
    if (above) turn = above->turnToLocal(turn);
    // Reverses one step of turn(), for something directly below this object.
    return mirrored(glm::conjugate(localRotation) * turn, localSize);
}

void Object::setTurn(const Quat& turn) { setLocalTurn(above ? above->turnToLocal(turn) : turn); }

Vec3 Object::angles() const { return above ? anglesOf(turn()) : localAngles(); }

Vec3 Object::localAngles() const { return anglesKnown ? tidyAngles(knownAngles) : anglesOf(localRotation); }

void Object::setLocalAngles(Vec3 angles) {
    setLocalTurn(turnFromAngles(angles));
    // Only after setLocalTurn, which forgets the angles. Keeping them returns what was set instead
    // of another set of angles for the same turn.
    knownAngles = angles;
    anglesKnown = true;
}

Vec3 Object::scale() const {
    Quat back = glm::conjugate(turn());
    const Mat4& m = matrix();
    // Turns the matrix columns back and reads each one's own axis. Unlike a length this keeps the
    // sign, so a mirrored axis stays negative.
    return {(back * Vec3(m[0])).x, (back * Vec3(m[1])).y, (back * Vec3(m[2])).z};
}

void Object::setLocalScale(Vec3 scale) {
    if (localSize == scale) return;
    localSize = scale;
    poseChanged();
}

void Object::rotate(Vec3 angles) {
    // Adds plain numbers, so four turns by 90 from 0 give exactly 360. Other turns are multiplied
    // and need normalize against rounding.
    if (anglesKnown && angles.x == 0 && angles.y == 0 && knownAngles.x == 0 && knownAngles.y == 0)
        setLocalAngles({0, 0, knownAngles.z + angles.z});  // flat things turn without gathering errors
    else setLocalTurn(glm::normalize(localRotation * turnFromAngles(angles)));
}

void Object::rotateAround(Vec3 point, Vec3 axis, float angle) {
    Quat by = turnAbout(axis, angle);
    setPosition(point + by * (position() - point));
    setTurn(glm::normalize(by * turn()));
}

void Object::lookAt(Vec3 point, Vec3 up) { setTurn(turnAlong(point - position(), up, turn())); }

Vec3 Object::toLocal(Vec3 point) const {
    // Ancestors first, from the root down. Going level by level needs no inverse matrix, which a
    // scale of 0 would not have.
    if (above) point = above->toLocal(point);
    return dividedBy(glm::conjugate(localRotation) * (point - localPlace), localSize);
}

Vec3 Object::directionToLocal(Vec3 v) const {
    if (above) v = above->directionToLocal(v);
    return dividedBy(glm::conjugate(localRotation) * v, localSize);
}
