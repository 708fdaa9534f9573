/*
 * Holds the tree of objects and takes objects and components from making to deletion. A branch is
 * built hidden, filled, attached and then shown, which runs created() and enabled(); started()
 * follows from a waiting list, and only after it does a component join the frame, step and late
 * lists. Destroying mostly just marks and queues, and destroyDoomed() later runs the last hooks
 * and deletes. Hooks may change or destroy nearly anything, so work lists hold Refs that are
 * tested again before use, and flags are set before the hook they guard. All of this state is in
 * one WorldParts.
 */
#include "engine/world/world.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/settings.h"
#include "engine/world/left_out.h"
#include "engine/world/rectangle.h"
#include "engine/world/world_parts.h"

WorldParts& worldParts() {
    static WorldParts& all = *new WorldParts;  // outlives class-wide objects
    return all;
}

// Goes up when objects are attached or detached and when components are enabled, disabled or
// forgotten, so an equal stamp means that none of this happened in between.
uint32_t treeStamp() { return worldParts().treeStamp; }

namespace {
// Puts an object before its children and takes hidden ones too.
void gather(Object& object, std::vector<Ref<Object>>& all) {
    all.emplace_back(object);
    for (Object* child : object.childList()) gather(*child, all);
}

// Goes depth first, an object before its children. A hidden or doomed object closes off its whole
// branch, even if something below would pass the test.
template <class Test>
Object* findShown(Object& object, Test& test) {
    if (object.doomed() || !object.shown()) return nullptr;
    if (test(object)) return &object;
    for (Object* child : object.childList())
        if (Object* found = findShown(*child, test)) return found;
    return nullptr;
}

// Stops at the first hit. A test that returns false throughout is thereby led past every shown
// object, which findAllTagged() uses to collect.
template <class Test>
Object* findAnywhere(Test test) {
    Object* found = nullptr;
    eachRoot([&](Object& root) { return bool(found = findShown(root, test)); });
    return found;
}

// Looks into both refs, so empty ones must be gone from a list before it is sorted with this.
bool byOrder(const Ref<Component>& a, const Ref<Component>& b) {
    return a->classInfo().startOrder < b->classInfo().startOrder;
}

// The components of these objects, by class order, then as they stand.
std::vector<Ref<Component>> componentsOf(const std::vector<Ref<Object>>& objects) {
    std::vector<Ref<Component>> all;
    for (auto& object : objects)
        if (object)
            for (Component* part : object->components()) all.emplace_back(part);
    std::stable_sort(all.begin(), all.end(), byOrder);
    return all;
}
}  // namespace

// ---- The tree

std::vector<Object*>& WorldParts::siblings(Object& object) {
    static std::vector<Object*> alone;  // a template has none
    // The list depends on above, isTemplate and scene. So attach() sets these before it asks for
    // the list, and detach() asks before it clears above.
    if (object.above) return object.above->below;
    return object.isTemplate ? alone : scenes[object.scene].roots;
}

// The object must not stand in another list any more, as it is not taken out here. Only a root
// carries its scene number; a child has 0 and belongs where its root does. Doom is worked out anew
// because it depends on the parent.
void WorldParts::attach(Object& object, Object* parent, int scene) {
    treeStamp++;
    object.above = parent;
    object.scene = parent ? 0 : scene;
    object.isTemplate = false;
    siblings(object).push_back(&object);
    passDoomOn(object);
}

void WorldParts::detach(Object& object) {
    treeStamp++;
    std::vector<Object*>& all = siblings(object);
    // Searches from the back. The base of a reverse iterator lies one place behind its element,
    // hence the next(): for the last of three, next(at).base() points to index 2. A template
    // without a parent is not found, and nothing is erased.
    auto at = std::find(all.rbegin(), all.rend(), &object);
    if (at != all.rend()) all.erase(std::next(at).base());
    object.above = nullptr;
}

// ---- Showing and hiding

void WorldParts::update(Object& top) {
    std::vector<Ref<Object>> changed;
    auto visit = [&](auto& self, Object& object, bool aboveShown) -> void {
        bool shown = aboveShown && object.switchedOn;
        if (shown == object.isShown) return;  // then nothing below changes either
        object.isShown = shown;
        changed.emplace_back(object);
        for (Object* child : object.below) self(self, *child, shown);
    };
    visit(visit, top, top.above ? top.above->isShown : !top.isTemplate);
    if (changed.empty()) return;
    if (top.isShown) {
        noteNewcomer(top);
        show(std::move(changed));
    } else {
        hide(changed);
    }
}

// Runs in two passes, so that each created() here comes before the first enabled() and a component
// can count on its neighbours being set up. A created() may hide or destroy others, so both passes
// test each component again.
void WorldParts::show(std::vector<Ref<Object>> objects) {
    std::vector<Ref<Component>> all = componentsOf(objects);
    for (auto& component : all) {
        if (!component || component->createDone || !component->owner->isShown) continue;
        component->createDone = true;
        guarded(*component, "created", [&] { component->created(); });
    }
    for (auto& component : all)
        if (component && component->active()) enable(*component);
}

// The first time, a component has to wait for its started(); later it joins the lists directly.
// startWaiting keeps it from being queued twice when it is switched off and on before its start.
// The hook comes last, since the component may be gone after it.
void WorldParts::enable(Component& component) {
    if (component.enableDone || !component.createDone) return;
    component.enableDone = true;
    treeStamp++;
    if (component.startDone) {
        join(component);
    } else if (!component.startWaiting) {
        component.startWaiting = true;
        waiting.emplace_back(component);
    }
    guarded(component, "enabled", [&] { component.enabled(); });
}

void WorldParts::join(Component& component) {
    const HookSet& hooks = component.classInfo().hooks;
    if (hooks.frame) frames.add(component);
    if (hooks.physicsStep) steps.add(component);
    if (hooks.lateFrame) lates.add(component);
}

// The waiting list is left as it is: runStarted() passes over those that are no longer enabled.
void WorldParts::forget(Component& component) {
    treeStamp++;
    int order = component.classInfo().startOrder;
    frames.remove(component, order);
    steps.remove(component, order);
    lates.remove(component, order);
}

// Does nothing unless enabled() came before, so the two hooks run in pairs even when both hide()
// and end() get here.
void WorldParts::disable(Component& component) {
    if (!component.enableDone) return;
    component.enableDone = false;
    treeStamp++;
    forget(component);
    guarded(component, "disabled", [&] { component.disabled(); });
}

// Routines are stopped on all the objects before the first disabled() runs. A hook may show an
// object again, and its components are then spared.
void WorldParts::hide(const std::vector<Ref<Object>>& objects) {
    for (auto& object : objects)
        if (object) stopRoutinesOf(*object);
    for (auto& component : componentsOf(objects))
        if (component && !component->owner->isShown) disable(*component);
}

// What started() hooks create is queued in waiting and gets its turn in the next round of the same
// call. After 1000 rounds the rest stays queued for the next call.
void WorldParts::runStarted() {
    for (int round = 0; !waiting.empty(); round++) {
        if (round == 1000) {
            logError("started() hooks go on making objects without end");
            return;
        }
        std::vector<Ref<Component>> now;
        now.swap(waiting);
        std::erase_if(now, [](auto& component) { return !component; });
        std::stable_sort(now.begin(), now.end(), byOrder);
        for (auto& component : now) {
            if (!component) continue;
            // One that was disabled while it waited is let go here without a start, and the next
            // enable() can queue it again.
            component->startWaiting = false;
            if (!component->enableDone || component->startDone) continue;
            component->startDone = true;
            guarded(*component, "started", [&] { component->started(); });
            if (component && component->enableDone) join(*component);
        }
    }
}

// ---- Making

Object* WorldParts::makeHidden(std::string name, Object* parent) {
    auto* object = new Object(std::move(name));
    object->above = parent;
    if (parent) parent->below.push_back(object);
    else object->isTemplate = true;
    return object;
}

void WorldParts::erase(Object* object) { delete object; }

Component& WorldParts::addHidden(Object& object, const ClassInfo& info) {
    // A class without a make function cannot stand alone; this throws before the object has been
    // touched.
    if (!info.make) throw std::logic_error(std::string(info.name) + " is only a base for other components");
    Component* component = info.make();
    component->owner = &object;
    object.parts.push_back(component);
    if (auto* rectangle = dynamic_cast<Rectangle*>(component)) object.rect = rectangle;
    return *component;
}

// Goes from parent to child, and on each object the rectangle is refreshed before the other
// components hear of their fields. Both lists are copied because a hook may add to them.
void WorldParts::fieldsWritten(Object& root) {
    if (root.rect) root.rect->refresh();
    for (Component* component : std::vector(root.parts))
        if (component != root.rect) guarded(*component, "fieldsWritten", [&] { component->fieldsWritten(); });
    for (Object* child : std::vector(root.below)) fieldsWritten(*child);
}

// The angles are copied beside the rotation because they cannot be won back from it: 10 and 370
// degrees are the same rotation.
void WorldParts::copyPose(Object& to, const Object& from) {
    to.localPlace = from.localPlace;
    to.localSize = from.localSize;
    to.localRotation = from.localRotation;
    to.knownAngles = from.knownAngles;
    to.anglesKnown = from.anglesKnown;
    to.poseChanged();
}

// Brings hidden branches into the tree. place runs when the parent is set, so world positions come
// out right, but before any hook, so created() already finds the object in its place. All branches
// are marked as shown before show() runs the first hook.
void WorldParts::reveal(const std::vector<Object*>& roots, Object* parent, int scene,
                        const std::function<void()>& place) {
    std::vector<Ref<Object>> shown;
    auto mark = [&](auto& self, Object& object, bool aboveShown) -> void {
        object.isShown = aboveShown && object.switchedOn;
        if (!object.isShown) return;
        shown.emplace_back(object);
        for (Object* child : object.below) self(self, *child, true);
    };
    for (Object* root : roots) {
        attach(*root, parent, scene);
        if (root->rect) root->rect->refresh();
    }
    if (place) place();
    for (Object* root : roots) mark(mark, *root, !parent || parent->isShown);
    for (Object* root : roots)
        if (root->isShown) noteNewcomer(*root);
    show(std::move(shown));
}

Ref<Object> makeObject(std::string name, Ref<Object> parent) {
    Object* made = WorldParts::makeHidden(std::move(name), nullptr);
    worldParts().reveal({made}, parent.get(), worldParts().active);
    return made;
}

namespace {
// First of two passes: makes the objects and components and notes which copy belongs to which
// original. Fields must wait until the whole branch exists, as the first child may refer to the
// third. Doomed parts are left out.
Object* copyHidden(const Object& from, Object* parent, std::string name, CopyMap& map) {
    Object* to = WorldParts::makeHidden(std::move(name), parent);
    map.add(from, *to);
    to->tag = from.tag;
    to->layer = from.layer;
    WorldParts::setOn(*to, from.on());
    WorldParts::copyPose(*to, from);
    for (const Component* part : from.components()) {
        if (WorldParts::isDoomed(*part)) continue;
        Component& mine = WorldParts::addHidden(*to, part->classInfo());
        WorldParts::setOn(mine, part->on());
        map.add(*part, mine);
    }
    for (const Object* child : from.childList())
        if (!child->doomed()) copyHidden(*child, to, child->name, map);
    return to;
}

void copyAllFields(const Object& from, const CopyMap& map) {
    for (const Component* part : from.components()) {
        // The map gives back the original itself when it knows no copy of it, which is what the
        // next test relies on.
        auto* mine = static_cast<Component*>(map.find(const_cast<Component*>(part)));
        if (mine == part) continue;  // was left out
        copyFields(*mine, *part, map);
    }
    for (const Object* child : from.childList())
        if (!child->doomed()) copyAllFields(*child, map);
}

// The map is closed when all pairs are in and before fields are looked up in it. The result is
// still hidden, and the caller has to reveal it.
Object* copyWhole(const Object& source) {
    CopyMap map;
    Object* made = copyHidden(source, nullptr, source.name + "(Clone)", map);
    map.close();
    copyAllFields(source, map);
    WorldParts::fieldsWritten(*made);
    return made;
}

template <class Place>
Ref<Object> copyTo(const Ref<Object>& source, const Ref<Object>& parent, Place place) {
    Object* made = copyWhole(*source);
    // Taken before reveal(), whose hooks may destroy the copy; the caller then gets an empty Ref
    // and not a dangling pointer.
    Ref<Object> result = made;
    worldParts().reveal({made}, parent.get(), worldParts().active, [&] { place(*made); });
    return result;
}
}  // namespace

Ref<Object> copy(const Ref<Object>& source, Ref<Object> parent) {
    return copyTo(source, parent, [](Object&) {});
}

Ref<Object> copy(const Ref<Object>& source, Vec3 position, Quat turn, Ref<Object> parent) {
    return copyTo(source, parent, [&](Object& made) {
        made.setTurn(turn);
        made.setPosition(position);
    });
}

// Both components must be of the same class, since the fields listed for one are looked up in the
// other.
void copyFields(Component& to, const Component& from, const CopyMap& map) {
    for (const Field& field : from.classInfo().fields) field.kind->copy(field.in(to), field.in(from), map);
}

Ref<Object> copyHiddenAside(const Ref<Object>& source) {
    Object* made = copyWhole(*source);
    // Switched off before it is revealed, so it becomes a root of the active scene without any
    // hook; created() waits until it is first shown.
    WorldParts::setOn(*made, false);
    Ref<Object> result = made;
    worldParts().reveal({made}, nullptr, worldParts().active);
    return result;
}

// ---- Ending

bool WorldParts::markDoomed(Object& object) {
    if (std::exchange(object.endAsked, true)) return false;
    passDoomOn(object);
    return true;
}

// An object is doomed by its own end or by its parent's. This also works backwards: a child moved
// out from under a doomed parent is freed of it, unless its own end was asked for. It stops where
// nothing changes.
void WorldParts::passDoomOn(Object& object) {
    bool doomed = object.endAsked || (object.above && object.above->isDoomed);
    if (std::exchange(object.isDoomed, doomed) == doomed) return;
    for (Object* child : object.below) passDoomOn(*child);
}

void destroy(Ref<Object> object) {
    if (object && WorldParts::markDoomed(*object)) worldParts().doomedObjects.push_back(object);
}

void destroy(Ref<Component> component) {
    if (component) worldParts().doom(*component);
}

void WorldParts::doom(Component& component) {
    if (component.isDoomed) return;
    component.isDoomed = true;
    doomedComponents.emplace_back(component);
}

void destroyNow(Ref<Object> object) {
    if (!object) return;
    // The answer does not matter here: an object already queued is ended now as well, and its Ref
    // in the queue is then empty and skipped.
    WorldParts::markDoomed(*object);
    worldParts().end({object});
}

// Switching the roots off first runs disabled() through update() while the branch is still whole.
// Only then are the components gathered, since those hooks may have moved objects in or out.
void WorldParts::end(const std::vector<Ref<Object>>& roots) {
    for (auto& root : roots) {
        if (!root) continue;
        root->switchedOn = false;
        update(*root);
    }
    std::vector<Ref<Object>> all;
    for (auto& root : roots)
        if (root) gather(*root, all);
    for (auto& component : componentsOf(all)) {
        if (!component || !component->doomed()) continue;  // a hook may have moved it out of harm's way
        disable(*component);  // when a disabled() hook ends its own object, others still wait for theirs
        if (!component || !component->createDone) continue;
        // Cleared first, so that a hook which ends the same object again does not bring a second
        // destroyed(). Components that were never created get none.
        component->createDone = false;
        guarded(*component, "destroyed", [&] { component->destroyed(); });
    }
    for (auto& root : roots) erase(root.get());
}

void WorldParts::end(Component& component) {
    // Either hook may delete the component, so this Ref is asked before the component is touched
    // again. It must also be out of the parts, the rectangle pointer and the frame lists before it
    // is deleted.
    Ref<Component> alive = component;
    stopRoutinesOf(component);
    disable(component);
    if (alive && component.createDone) guarded(component, "destroyed", [&] { component.destroyed(); });
    if (!alive) return;
    dropRoutinesOf(component);
    Object& owner = *component.owner;
    std::erase(owner.parts, &component);
    if (owner.rect == &component) owner.rect = nullptr;
    forget(component);
    delete &component;
}

// Each round takes over both queues and ends components before objects. What the hooks destroy
// meanwhile goes into the fresh queues and is dealt with in the next round of the same call.
void WorldParts::destroyDoomed() {
    for (int round = 0; !doomedObjects.empty() || !doomedComponents.empty(); round++) {
        if (round == 1000) {
            logError("destroyed() hooks go on making and destroying objects without end");
            return;
        }
        std::vector<Ref<Object>> objects;
        objects.swap(doomedObjects);
        std::vector<Ref<Component>> components;
        components.swap(doomedComponents);
        for (auto& component : components)
            if (component) end(*component);
        end(objects);
    }
}

void keepForever(Object& object) { worldParts().keep(object.root()); }

// Scene 0 holds what is kept forever, so a root already there is left alone. detach() comes first
// because it finds the old list by the scene number that attach() overwrites.
void WorldParts::keep(Object& root) {
    if (root.scene == 0 || root.isTemplate) return;
    detach(root);
    attach(root, nullptr, 0);
}

// ---- Searches

void eachRoot(const std::function<bool(Object&)>& visit) {
    // The open scenes first, then what is kept forever.
    auto& scenes = worldParts().scenes;
    // With three scenes the order is 1, 2, 0. The list of roots is copied, so a visit may add
    // roots without upsetting the loop.
    for (size_t i = 1; i <= scenes.size(); i++)
        for (Object* root : std::vector(scenes[i % scenes.size()].roots))
            if (!root->doomed() && visit(*root)) return;
}

std::vector<Ref<Object>> rootObjects() {
    auto& all = worldParts();
    return {all.scenes[all.active].roots.begin(), all.scenes[all.active].roots.end()};
}

// "Shelf/Box/Lid" is split into "Shelf" and "Box/Lid"; without a slash the rest is empty. If an
// object has the first name but not the rest below it, the search goes on to the next of that
// name.
Ref<Object> findObject(std::string_view path) {
    size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash), rest = slash == path.npos ? "" : path.substr(slash + 1);
    Ref<Object> found;
    findAnywhere([&](Object& object) {
        if (object.name != first) return false;
        found = rest.empty() ? Ref<Object>(object) : object.find(rest);
        return bool(found);
    });
    return found;
}

Ref<Object> findTagged(std::string_view tag) {
    return findAnywhere([&](Object& object) { return object.tag == tag; });
}

std::vector<Ref<Object>> findAllTagged(std::string_view tag) {
    std::vector<Ref<Object>> found;
    findAnywhere([&](Object& object) {
        if (object.tag == tag) found.emplace_back(object);
        return false;
    });
    return found;
}

// ---- The whole app

namespace {
// The list is made before the first call, and a component destroyed by an earlier call is passed
// over.
template <class Tell>
void tellAll(const char* what, Tell tell) {
    for (Ref<Component>& component : findAll<Component>())
        if (component) guarded(*component, what, [&] { tell(*component); });
}
}  // namespace

void tellPaused(bool paused) {
    tellAll("appPaused", [&](Component& component) { component.appPaused(paused); });
    if (paused) settings().saveNow();  // the system may end a sleeping app without a word
}
void tellFocused(bool focused) {
    tellAll("appFocused", [&](Component& component) { component.appFocused(focused); });
}
void tellQuitting() {
    tellAll("appQuitting", [&](Component& component) { component.appQuitting(); });
}

// ---- Faults

void logThrown(const Component* component, const char* what) {
    std::string where = component ? std::string(component->classInfo().name) + "." + what + " on " +
                                        component->object().path()
                                  : what;
    try {
        throw;
    } catch (const EmptyRef& error) {
        logText(LogLevel::exception, where + ": " + error.what() + emptyRefStory());
    } catch (const std::exception& error) {
        logText(LogLevel::exception, where + ": " + error.what());
    } catch (...) {
        logText(LogLevel::exception, where + ": unknown fault");
    }
}
