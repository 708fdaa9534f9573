#pragma once
// Colliders and bodies of one kind, and which of them belong together. For engine/physics alone.
#include <unordered_map>

#include "engine/physics/any_collider.h"
#include "engine/world/world.h"

template <class Collider, class Body>
class ColliderGroup {
public:
    std::vector<Collider*> colliders;  // shown and switched on, by age
    std::vector<Body*> bodies;         // those above come first

    void add(Collider& collider) {
        auto younger = [](const Collider* a, const Collider* b) { return a->age() < b->age(); };
        colliders.insert(std::upper_bound(colliders.begin(), colliders.end(), &collider, younger), &collider);
        grouped = false;
    }
    void remove(Collider& collider) {
        std::erase(colliders, &collider);
        drop(collider);
    }
    void add(Body& body) {
        bodyOf[&body.object()] = &body;
        bodies.push_back(&body);
        grouped = false;
    }
    void remove(Body& body) {
        drop(body);
        if (auto found = bodyOf.find(&body.object()); found != bodyOf.end() && found->second == &body)
            bodyOf.erase(found);
        std::erase(bodies, &body);
        grouped = false;
    }
    std::vector<Ref<Collider>> collidersOf(const Body& body) const {
        std::vector<Ref<Collider>> own;
        for (Collider* collider : colliders)
            if (collider->owner == body) own.emplace_back(collider);
        return own;
    }

    // Takes in all that was written to places, switches and fields since the last time.
    void refresh() {
        // A body that is being destroyed leaves its colliders to the next one above at once.
        for (size_t i = bodies.size(); i-- > 0;)
            if (bodies[i]->doomed() && !bodies[i]->object().doomed()) remove(*bodies[i]);
        if (!grouped || knownTree != treeStamp()) {
            knownTree = treeStamp();
            grouped = true;
            regroup();
        }
        bool moved = std::exchange(knownPoses, Object::poseChanges) != Object::poseChanges;
        for (Collider* collider : colliders) collider->refresh(moved);
    }

    virtual void drop(Collider& collider) = 0;  // out of the solver
    virtual void drop(Body& body) = 0;

protected:
    ~ColliderGroup() = default;
    virtual void joined(Collider&) {}

private:
    Body* bodyAbove(const Object* at) const {
        for (; at; at = at->parent().get())
            if (auto found = bodyOf.find(at); found != bodyOf.end()) return found->second;
        return nullptr;
    }
    void regroup() {
        for (Body* body : bodies) {
            body->depth = 0;
            for (Body* above = body; (above = bodyAbove(above->object().parent().get()));) body->depth++;
            body->reweigh = true;
        }
        std::stable_sort(bodies.begin(), bodies.end(),
                         [](const Body* a, const Body* b) { return a->depth < b->depth; });
        for (Collider* collider : colliders) {
            Body* owner = bodyAbove(&collider->object());
            if (collider->owner != owner) {
                drop(*collider);
                collider->owner = owner;
            }
            joined(*collider);
        }
    }

    std::unordered_map<const Object*, Body*> bodyOf;
    bool grouped = false;
    uint32_t knownTree = 0, knownPoses = 0;
};
