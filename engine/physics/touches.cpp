/*
 * Turns the pairs that touch in one step into enter, stay and exit events for the components on
 * both sides. findOverlaps gathers pairs with a trigger as ColliderTouch entries, the form that
 * tell takes. tell compares them with pairs, the outcome of the step before, to see what began,
 * goes on or ended, and then calls the handlers. A handler may lead to drop while tell is still
 * running; the two share current and the flags in each Pair, so that drop can leave the end of the
 * running pair to tell.
 */
#include "engine/physics/touches.h"

#include "engine/physics/events.h"

namespace {
// These values index overlapHooks and contactHooks, so all three must keep the same order.
enum What { enter, stay, leave };

// The Refs show whether the colliders still exist; the plain pointers inside touch can't.
struct Pair {
    Ref<AnyCollider> a, b;
    ColliderTouch touch;
    What what;
    // told: both sides have had their turn in this step. over: nothing more is to be told, and the
    // next step throws the pair away.
    bool told = false, over = false;

    // Follows the plain pointers, so both colliders must be alive; tell removes old pairs with an
    // empty Ref before it compares. As solid is part of the key, a pair that turns from overlap to
    // contact ends as one and begins as the other.
    auto order() const { return std::tuple(touch.a->age(), touch.b->age(), touch.solid); }
};
std::vector<Pair> pairs;  // of the last step
int current = -1;         // the one that is being told right now

using OverlapHook = void (Component::*)(const Overlap&);
using ContactHook = void (Component::*)(const Contact&);
struct Hook {
    const char* name;
    bool HookSet::*wanted;
    OverlapHook call;
};
struct SolidHook {
    const char* name;
    bool HookSet::*wanted;
    ContactHook call;
};
constexpr Hook overlapHooks[] = {{"overlapEnter", &HookSet::overlapEnter, &Component::overlapEnter},
                                 {"overlapStay", &HookSet::overlapStay, &Component::overlapStay},
                                 {"overlapExit", &HookSet::overlapExit, &Component::overlapExit}};
constexpr SolidHook contactHooks[] = {{"contactEnter", &HookSet::contactEnter, &Component::contactEnter},
                                      {"contactStay", &HookSet::contactStay, &Component::contactStay},
                                      {"contactExit", &HookSet::contactExit, &Component::contactExit}};

// Returns Refs, not pointers, because a handler may destroy listeners that come later in the list.
// The bearer is asked only if it is another object, or its components would hear everything twice.
template <class Wanted>
std::vector<Ref<Component>> listeners(const AnyCollider& collider, Wanted wanted) {
    std::vector<Ref<Component>> found;
    auto ask = [&](const Object& object) {
        for (Component* part : object.components())
            if (part->classInfo().hooks.*wanted) found.emplace_back(part);
    };
    ask(collider.object());
    if (Object& bearer = collider.bearer(); &bearer != &collider.object()) ask(bearer);
    return found;
}

template <class HookKind, class Event>
void tellSide(const Ref<AnyCollider>& mine, const Ref<AnyCollider>& other, const HookKind& hook,
              const Event& event) {
    for (const Ref<Component>& listener : listeners(*mine, hook.wanted)) {
        if (!mine || !other) return;  // destroyed on the spot
        if (listener) guarded(*listener, hook.name, [&] { ((*listener).*hook.call)(event); });
    }
}

void tellSide(const Pair& pair, bool first, What what) {
    const Ref<AnyCollider>&mine = first ? pair.a : pair.b, &other = first ? pair.b : pair.a;
    if (!mine || !other) return;
    if (!pair.touch.solid) {
        tellSide(mine, other, overlapHooks[what], Overlap{other->object(), *other, *mine});
        return;
    }
    const ColliderTouch& touch = pair.touch;
    // The touch is stored as a sees it, so b gets normal and velocity reversed: a normal of (0, 1,
    // 0) reaches b as (0, -1, 0).
    float side = first ? 1 : -1;
    Contact contact{{other->object(), *other, *mine}};
    if (what != leave) {
        contact.point = touch.point;
        contact.points = touch.points;
        contact.normal = touch.normal * side;
        contact.velocity = touch.velocity * side;
        contact.impulse = touch.impulse;
    }
    tellSide(mine, other, contactHooks[what], contact);
}

// To those who live on. A copy, since handlers may make the list move.
void tellEnd(Pair pair) {
    for (bool first : {true, false}) {
        const Ref<AnyCollider>& mine = first ? pair.a : pair.b;
        if (mine && mine->object().shown() && !mine->object().doomed()) tellSide(pair, first, leave);
    }
}

// Whether a component of its object, or of its body's, listens to overlaps.
bool isHeard(const AnyCollider& collider) {
    // Must look in the same places as listeners(), or findOverlaps would leave out pairs that
    // somebody waits for.
    auto listens = [](const Object& object) {
        for (const Component* part : object.components()) {
            const HookSet& hooks = part->classInfo().hooks;
            if (hooks.overlapEnter || hooks.overlapStay || hooks.overlapExit) return true;
        }
        return false;
    };
    if (listens(collider.object())) return true;
    Object& bearer = collider.bearer();
    return &bearer != &collider.object() && listens(bearer);
}

bool present(const Ref<AnyCollider>& collider) {
    return collider && collider->active() && !collider->absent();
}
}  // namespace

// Sorted along the axis on which they lie farthest apart, so that only neighbours need to be compared.
void touches::findOverlaps(std::vector<Spot>& spots, bool (*test)(const AnyCollider&, const AnyCollider&),
                           std::vector<ColliderTouch>& found) {
    Bounds all;
    for (Spot& spot : spots) {
        spot.heard = isHeard(*spot.collider);
        all.add(spot.box.min);
    }
    Vec3 size = all.size();
    // Takes the widest spread of the lower corners: a size of (10, 40, 5) gives axis 1, and equal
    // sizes give the earlier axis.
    int axis = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
    std::sort(spots.begin(), spots.end(), [=](const Spot& a, const Spot& b) {
        float one = a.box.min[axis], two = b.box.min[axis];
        return one != two ? one < two : a.collider->age() < b.collider->age();
    });
    for (size_t i = 0; i < spots.size(); i++) {
        const Spot& one = spots[i];
        // Sorted by lower edge, so the first box that starts beyond this one's end finishes the
        // search. If one spans 0 to 2 and the next start at 1, 2 and 3, the first two are looked
        // at and the third stops the loop.
        for (size_t j = i + 1; j < spots.size() && spots[j].box.min[axis] <= one.box.max[axis]; j++) {
            const Spot& two = spots[j];
            if (two.box.min.x > one.box.max.x || one.box.min.x > two.box.max.x ||
                two.box.min.y > one.box.max.y || one.box.min.y > two.box.max.y ||
                two.box.min.z > one.box.max.z || one.box.min.z > two.box.max.z)
                continue;
            if (!(one.heard || two.heard) || one.space != two.space || one.bearer == two.bearer) continue;
            AnyCollider &a = *one.collider, &b = *two.collider;
            if (!(a.trigger || b.trigger) || !a.meets(b) || !test(a, b)) continue;
            // The older collider goes first, so that a pair has the same key in each step,
            // whichever way the sorting put it.
            if (a.age() < b.age()) found.push_back({&a, &b});
            else found.push_back({&b, &a});
        }
    }
}

void touches::tell(std::vector<ColliderTouch>& now) {
    std::vector<Pair> next;
    next.reserve(now.size() + pairs.size());
    for (const ColliderTouch& touch : now) next.push_back({touch.a, touch.b, touch, enter});
    std::stable_sort(next.begin(), next.end(),
                     [](const Pair& x, const Pair& y) { return x.order() < y.order(); });
    // A solver may report a pair in several pieces.
    size_t kept = 0;
    // Equal keys are neighbours after the sorting. Pieces with 1 and 2 points and impulses 3 and 4
    // become one pair with 3 points and impulse 7; point, normal and velocity stay those of the
    // piece reported first.
    for (size_t i = 0; i < next.size(); i++) {
        if (kept > 0 && next[kept - 1].order() == next[i].order()) {
            next[kept - 1].touch.points += next[i].touch.points;
            next[kept - 1].touch.impulse += next[i].touch.impulse;
        } else {
            next[kept++] = next[i];
        }
    }
    next.resize(kept);

    // Both lists are in order: walk through them side by side.
    std::erase_if(pairs, [](const Pair& old) { return old.over || old.what == leave || !old.a || !old.b; });
    size_t at = 0, count = next.size();
    // With 1-2 and 1-3 in the old list and 1-3 and 2-3 in the new one, 1-2 is appended as leave,
    // 1-3 becomes stay and 2-3 remains enter. count is fixed beforehand, so the appended pairs are
    // not searched.
    for (Pair& old : pairs) {
        while (at < count && next[at].order() < old.order()) at++;
        if (at < count && next[at].order() == old.order()) {
            next[at].what = stay;
        } else {
            old.what = leave;
            old.told = false;
            next.push_back(old);
        }
    }
    // The ended pairs were appended in order, so both halves are sorted and one merge restores the
    // order that the next step relies on.
    std::inplace_merge(next.begin(), next.begin() + count, next.end(),
                       [](const Pair& x, const Pair& y) { return x.order() < y.order(); });
    pairs.swap(next);

    for (size_t i = 0; i < pairs.size(); i++) {
        Pair& pair = pairs[i];
        if (pair.over || !present(pair.a) || !present(pair.b)) {
            // An end whose collider is already gone is still news for the other side.
            if (!pair.over && pair.what == leave) {
                // Set before the handlers run, so that a drop from inside one of them passes this
                // pair by.
                pair.over = true;
                tellEnd(pair);
            }
            continue;
        }
        current = int(i);
        tellSide(pair, true, pair.what);
        tellSide(pair, false, pair.what);
        current = -1;
        pair.told = true;
        // A handler had one of the colliders dropped. drop only marked the pair, so its end is
        // told here, after both sides had their turn; a leave has just been told anyway.
        if (pair.over && pair.what != leave) tellEnd(pair);
    }
}

void touches::drop(const AnyCollider& collider) {
    for (size_t i = 0; i < pairs.size(); i++) {
        Pair& pair = pairs[i];
        if (pair.over || (pair.a != collider && pair.b != collider)) continue;
        pair.over = true;
        if (int(i) == current) continue;  // both sides hear this event first
        // An enter counts once it was told, a stay has begun earlier, and a leave still needs
        // telling only if its turn has not come. An enter not yet told simply vanishes, with no
        // end to a start that nobody heard of.
        bool known = pair.what == enter ? pair.told : pair.what == stay || !pair.told;
        if (known) tellEnd(pair);
    }
}
