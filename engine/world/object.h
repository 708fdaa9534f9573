#pragma once
#include "engine/world/component.h"

class Rectangle;

// A thing in the world: a name, a place among others and its components. makeObject() and copy() make them.
class Object final : public Target {
public:
    std::string name, tag;
    int layer = 0;

    // On and shown. An object is shown while it and all its ancestors are on.
    bool on() const { return switchedOn; }
    bool shown() const { return isShown; }
    void setOn(bool on);

    // The tree. Children are drawn and laid out in their order.
    Ref<Object> parent() const { return above; }
    // Goes to the end of the parent's children and stays where it is on the screen, as far as place, turn and
    // scale can say that; or keeps its local values. It shares the fate of its new parent: one that leaves a
    // parent which is being destroyed lives on.
    void setParent(Ref<Object> parent, bool keepPose = true);
    int childCount() const { return int(below.size()); }
    Object& child(int number) const;
    std::vector<Ref<Object>> children() const { return {below.begin(), below.end()}; }
    const std::vector<Object*>& childList() const { return below; }  // for engine loops that change nothing
    int place() const;                                               // among its siblings
    void setPlace(int place);                                        // past the end means last
    void setFirst() { setPlace(0); }
    void setLast() { setPlace(1 << 30); }
    bool isBelow(const Object& ancestor) const;  // or the same
    Object& root();
    Ref<Object> find(std::string_view path) const;  // "A/B/C" from its children down
    std::string path() const;

    // Components, in file order.
    template <class T>
    Ref<T> get() const;
    template <class T>
    std::vector<Ref<T>> getAll() const;
    template <class T>
    Ref<T> getBelow(bool hiddenToo = false) const;  // itself first, then descendants depth first
    template <class T>
    std::vector<Ref<T>> getAllBelow(bool hiddenToo = false) const;
    template <class T>
    Ref<T> getAbove() const;  // itself first, then upward
    template <class T>
    T& add();
    Component& add(const ClassInfo& info);
    const std::vector<Component*>& components() const { return parts; }

    // Calls an operation by name; false, and silence, when nobody has it.
    bool call(std::string_view operation, const Value& value = {}) const;

    // Pose. World values without "local".
    Vec3 position() const { return Vec3(matrix()[3]); }
    void setPosition(Vec3 position);
    void setPosition(Vec2 position) { setPosition(deep(position, this->position().z)); }  // depth stays
    void move(Vec3 by) { setPosition(position() + by); }
    Quat turn() const;
    void setTurn(const Quat& turn);
    Vec3 angles() const;
    void setAngles(Vec3 angles) { setTurn(turnFromAngles(angles)); }
    Vec3 scale() const;

    Vec3 localPosition() const { return localPlace; }
    void setLocalPosition(Vec3 position);
    Quat localTurn() const { return localRotation; }
    void setLocalTurn(const Quat& turn);
    Vec3 localAngles() const;
    void setLocalAngles(Vec3 angles);
    Vec3 localScale() const { return localSize; }
    void setLocalScale(Vec3 scale);
    void setLocalScale(float scale) { setLocalScale(Vec3(scale)); }

    void rotate(Vec3 angles);                               // about its own axes
    void rotateAround(Vec3 point, Vec3 axis, float angle);  // in the world
    void lookAt(Vec3 point, Vec3 up = {0, 1, 0});           // +z towards it; its own place changes nothing
    Vec3 right() const { return turn() * Vec3(1, 0, 0); }
    Vec3 up() const { return turn() * Vec3(0, 1, 0); }
    Vec3 forward() const { return turn() * Vec3(0, 0, 1); }

    const Mat4& matrix() const {  // local to world
        if (matrixOld) renewMatrix();
        return world;
    }
    uint32_t poseStamp() const {  // changes whenever the world pose does
        if (matrixOld) renewMatrix();
        return stamp;
    }
    static inline uint32_t poseChanges = 0;  // of all objects, for those who follow many
    Vec3 toWorld(Vec3 localPoint) const { return Vec3(matrix() * Vec4(localPoint, 1)); }
    Vec3 toLocal(Vec3 worldPoint) const;  // axes of scale 0 give 0
    Vec3 directionToWorld(Vec3 v) const { return Vec3(matrix() * Vec4(v, 0)); }
    Vec3 directionToLocal(Vec3 v) const;

    Rectangle* rectangle() const { return rect; }  // none for things outside the UI

    // Gone for searches and events, but still held by Refs until the end of the frame.
    bool doomed() const { return isDoomed; }

private:
    explicit Object(std::string name) : name(std::move(name)) {}
    ~Object() override;

    friend class Component;
    friend class Rectangle;
    friend struct WorldParts;

    void poseChanged();
    void renewMatrix() const;
    Quat turnToLocal(Quat worldTurn) const;
    Mat4 localMatrix() const;

    Object* above = nullptr;
    std::vector<Object*> below;
    std::vector<Component*> parts;
    Rectangle* rect = nullptr;
    int scene = 0;                      // of a root
    struct Strand* routines = nullptr;  // running on it
    bool switchedOn = true, isShown = false, isTemplate = false;
    bool endAsked = false, isDoomed = false;  // destroy() named it; it or one of its ancestors

    Vec3 localPlace{0}, localSize{1}, knownAngles{0};
    Quat localRotation{1, 0, 0, 0};
    mutable bool anglesKnown = true;
    mutable bool matrixOld = true;
    mutable uint32_t stamp = 0;
    mutable Mat4 world{1};
};

template <class T>
Ref<T> Object::get() const {
    for (Component* part : parts)
        if (T* found = dynamic_cast<T*>(part); found && !part->isDoomed) return found;
    return {};
}

template <class T>
std::vector<Ref<T>> Object::getAll() const {
    std::vector<Ref<T>> found;
    for (Component* part : parts)
        if (T* one = dynamic_cast<T*>(part); one && !part->isDoomed) found.push_back(one);
    return found;
}

template <class T>
Ref<T> Object::getBelow(bool hiddenToo) const {
    if (isDoomed || (!hiddenToo && !isShown)) return {};
    if (Ref<T> found = get<T>()) return found;
    for (Object* child : below)
        if (Ref<T> found = child->getBelow<T>(hiddenToo)) return found;
    return {};
}

template <class T>
std::vector<Ref<T>> Object::getAllBelow(bool hiddenToo) const {
    if (isDoomed || (!hiddenToo && !isShown)) return {};
    std::vector<Ref<T>> found = getAll<T>();
    for (Object* child : below)
        for (Ref<T>& one : child->getAllBelow<T>(hiddenToo)) found.push_back(one);
    return found;
}

template <class T>
Ref<T> Object::getAbove() const {
    for (const Object* at = this; at; at = at->above)
        if (Ref<T> found = at->get<T>()) return found;
    return {};
}

template <class T>
T& Object::add() {
    return static_cast<T&>(add(fields::Registered<T>::info));
}

template <class T>
Ref<T> Component::get() const {
    return owner->get<T>();
}
