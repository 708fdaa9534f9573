/*
 * Gathers what is shown in the tree into one list, paints its things for a camera, and tells
 * objects when they come into view or leave it. Painting and viewing both read that list, which is
 * kept until the tree's stamp changes, so a change that leaves the stamp alone goes unnoticed by
 * both. Viewing runs in the layout phase and compares each frame with the last one.
 */
#include "engine/draw/drawn.h"

#include "engine/draw/camera.h"
#include "engine/draw/daylight.h"

FIELDS_HERE(Drawn)

namespace {
// A static inside a function, so that a PaintHook built during start-up in any source file finds
// the list ready.
std::vector<void (*)(Painter&, const Camera&)>& paintHooks() {
    static std::vector<void (*)(Painter&, const Camera&)> all;
    return all;
}
}  // namespace

// What is shown, found again only when something was shown, hidden or moved in the tree.
const Shown& shownNow() {
    static Shown all;
    static uint32_t stamp = 0;
    if (stamp == treeStamp()) return all;
    stamp = treeStamp();
    all = {};
    auto gather = [](auto& gather, const Object& object) -> void {
        bool watched = false;
        // Marks where this object's own things begin. The children are gathered further down, so
        // none of theirs are in the range when it is copied to the watched ones.
        size_t before = all.things.size();
        for (Component* part : object.components()) {
            const ClassInfo& info = part->classInfo();
            watched |= info.hooks.seen || info.hooks.unseen;
            if (!part->on()) continue;
            if (info.role == Drawn::role) all.things.push_back(static_cast<Drawn*>(part));
            else if (info.role == Camera::role) all.cameras.push_back(static_cast<Camera*>(part));
            else if (info.role == Daylight::role && !all.light) all.light = static_cast<Daylight*>(part);
        }
        if (watched)
            all.watched.insert(all.watched.end(), all.things.begin() + long(before), all.things.end());
        for (Object* child : object.childList())
            if (child->on()) gather(gather, *child);
    };
    eachRoot([&](Object& root) {
        if (root.shown()) gather(gather, root);
        return false;
    });
    return all;
}

Bounds Drawn::bounds() const { return localBounds().placed(object().matrix()); }

// The object's own switch isn't asked. A child that is off takes its whole subtree with it, unless
// hiddenToo is set.
Bounds boundsOf(const Object& object, bool hiddenToo) {
    Bounds all;
    for (Component* part : object.components())
        if (part->classInfo().role == Drawn::role && (hiddenToo || part->on()))
            if (Bounds own = static_cast<Drawn*>(part)->bounds(); !own.empty()) all.add(own);
    for (Object* child : object.childList())
        if (hiddenToo || child->on())
            if (Bounds below = boundsOf(*child, hiddenToo); !below.empty()) all.add(below);
    return all;
}

void paintThings(Painter& painter, const Camera& camera) {
    bool all = camera.layers.empty() && camera.without.empty();
    for (Drawn* thing : shownNow().things) {
        Object& object = thing->object();
        if (!all && !camera.seesLayer(object.layer)) continue;
        const Mat4& place = object.matrix();
        painter.setPlace(place);
        // The last column of the matrix is the object's origin, so a large thing sorts by that and
        // not by its nearest edge.
        painter.setSort(thing->drawLayer, thing->order, painter.distanceOf(Vec3(place[3])));
        painter.setEye(eyeOf(*thing));
        guarded(*thing, "paint", [&] { thing->paint(painter); });
    }
    for (auto paint : paintHooks()) paint(painter, camera);
}

PaintHook::PaintHook(void (*paint)(Painter&, const Camera&)) { paintHooks().push_back(paint); }

// ---- Seen and unseen

// Tells objects when a camera begins to see them and when none does any more. Plain bounds decide, so this
// also works when nothing is drawn.
class Viewing {
public:
    static void update() {
        static std::vector<Ref<Drawn>> known;  // seen in the last frame
        std::vector<Camera*> cameras = shownCameras();
        std::vector<Ref<Drawn>> seen, come, gone;
        for (Drawn* thing : shownNow().watched) {
            Bounds box = thing->bounds();
            bool now = std::any_of(cameras.begin(), cameras.end(), [&](Camera* camera) {
                return camera->seesLayer(thing->object().layer) && camera->sees(box);
            });
            if (now) seen.push_back(thing);
            if (now && !thing->seenNow) come.push_back(thing);
            if (!now && thing->seenNow) gone.push_back(thing);
            thing->seenNow = now;
        }
        // What was switched off meanwhile; hidden objects hear nothing.
        for (Ref<Drawn>& thing : known)
            if (thing && !thing->active() && thing->seenNow) thing->seenNow = false, gone.push_back(thing);
        // Only now, since the loop above still needs the list of the last frame.
        known = std::move(seen);
        // Hooks may change the tree, and the next shownNow() would then rebuild the very list that
        // is walked above. So they wait until the walk is done.
        for (Ref<Drawn>& thing : come) tell(thing, &Component::seen, "seen");
        for (Ref<Drawn>& thing : gone) tell(thing, &Component::unseen, "unseen");
    }

private:
    static void tell(Ref<Drawn>& thing, void (Component::*hook)(), const char* name) {
        if (!thing) return;
        // A hook may remove components or the object itself, so the object is held by a Ref and
        // the count is read anew each time.
        Ref<Object> object = thing->object();
        for (size_t i = 0; object && i < object->components().size(); i++)
            if (Component& part = *object->components()[i]; part.active())
                guarded(part, name, [&] { (part.*hook)(); });
    }
};

namespace {
PhaseHook viewing(Phase::layout, 100, Viewing::update);
}
