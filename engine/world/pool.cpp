/*
 * Taking a copy runs through choose, which looks for a free member, makes new ones or pulls back
 * the oldest, as the rules say. The member is then stamped and marked as out and the template's
 * values are restored, all before the caller's preparation and the showing. Returning hides the
 * copy and stamps it again, and those stamps decide which copy counts as oldest or longest free.
 * Copies of a Pool share one Stock, and a process-wide list of stocks lets an object be returned
 * without its pool at hand. Restoring first pairs the parts of copy and template, then copies
 * values along those pairs.
 */
#include "engine/world/pool.h"

#include "engine/base/random.h"
#include "engine/world/world_parts.h"

struct Pool::Stock : std::enable_shared_from_this<Stock> {
    struct Member {
        Ref<Object> object;
        // A number from `changes` rather than a clock time, so no two members tie.
        int64_t since = 0;  // taken or returned
        bool out = false;
        Timer lifetime{};

        // An object can be doomed while its Ref still reads as set, so both are asked.
        bool gone() const { return !object || object->doomed(); }
    };

    Ref<Object> source, parent;
    Rules rules;
    std::vector<Member> members;
    int64_t changes = 0;
    bool lastWasNew = false;

    // For copies that are returned without a word of where they came from.
    static std::vector<Stock*>& all() {
        static auto& stocks = *new std::vector<Stock*>;  // outlives class-wide pools
        return stocks;
    }
    Stock() { all().push_back(this); }
    ~Stock() { std::erase(all(), this); }

    // Hooks of the copies may use the pool in turn, so no member is held across one.
    Member* find(const Ref<Object>& object) {
        auto found = std::find_if(members.begin(), members.end(),
                                  [&](const Member& member) { return member.object == object; });
        // Two empty Refs compare equal, so without the first test an empty request would match a
        // member whose object was destroyed.
        return object && found != members.end() ? &*found : nullptr;
    }

    void forgetDestroyed() {
        std::erase_if(members, [](const Member& member) { return member.gone(); });
    }

    // Needs a living object. A copy from takeHidden is still off and by the default rule counts as
    // free, though it is marked as out; with a show rule the switch says nothing, so the mark
    // alone decides.
    bool isFree(const Member& member) const {
        if (rules.isFree) return !member.out || rules.isFree(*member.object);
        return rules.show ? !member.out : !member.object->on();
    }

    void show(const Ref<Object>& object, bool shown) const {
        if (rules.show) rules.show(*object, shown);
        // The show rule may have destroyed the object, hence the second look.
        if (object && (shown || !rules.show)) object->setOn(shown);
    }

    Ref<Object> make() {
        // Counts the members now held, so numbers can come again: after 0, 1 and 2 were made and
        // one was forgotten, the next is 2.
        int number = int(members.size());
        if (!source || (rules.most > 0 && number >= rules.most)) return {};
        Ref<Object> made = copyHiddenAside(source);
        if (!rules.cloneNames) made->name = source->name;
        made->setParent(parent, false);
        // Entered before the made rule runs, so that a rule which uses the pool already finds this
        // copy counted.
        members.push_back({made, ++changes});
        if (rules.made) rules.made(*made, number);
        return made;
    }

    Ref<Object> pickFree() {
        std::vector<Member*> free;
        for (Member& member : members) {
            if (!isFree(member)) continue;
            // Members stand in the order of their making, so the earliest made free one wins and
            // the rest are not looked at.
            if (rules.pick == Pick::first) return member.object;
            free.push_back(&member);
        }
        if (free.empty()) return {};
        if (rules.pick == Pick::any) return pick(free)->object;
        // The smallest stamp was returned longest ago, the largest last. With free stamps 4, 9 and
        // 6, longestFree gives 4 and lastReturned gives 9.
        auto [longest, last] = std::minmax_element(free.begin(), free.end(),
                                                   [](Member* a, Member* b) { return a->since < b->since; });
        return (*(rules.pick == Pick::longestFree ? longest : last))->object;
    }

    Ref<Object> choose() {
        forgetDestroyed();
        lastWasNew = false;
        if (Ref<Object> free = pickFree()) return free;
        if (rules.empty == Empty::make || rules.empty == Empty::makeOrNothing) {
            Ref<Object> made = make();
            // The first copy is for the caller, the others are spares: makeAtOnce 5 leaves four
            // free. At `most` the further calls make nothing.
            for (int i = 1; i < rules.makeAtOnce; i++) make();
            lastWasNew = bool(made);
            if (made) return made;
        }
        // Reached with Empty::make when the limit stopped the making. The test for no members
        // keeps min_element from returning the end, which must not be dereferenced.
        if (rules.empty == Empty::giveNothing || rules.empty == Empty::makeOrNothing || members.empty())
            return {};
        auto older = [](const Member& a, const Member& b) { return a.since < b.since; };
        Ref<Object> oldest = std::min_element(members.begin(), members.end(), older)->object;
        // Hidden first, so that its new user gets it in the same state as a free one. The new
        // stamp follows in takeHidden.
        show(oldest, false);
        return oldest;
    }

    Ref<Object> takeHidden() {
        Ref<Object> object = choose();
        // Looked up only now, because making copies can grow the vector and move its members.
        Member* member = find(object);
        if (!member) return {};
        member->since = ++changes;
        member->out = true;
        // A return that was planned for the last use would otherwise take the copy away from its
        // new user.
        member->lifetime.cancel();
        if (!lastWasNew) endFiniteTweensBelow(*object);
        if (rules.restore && source) restore(*object, *source);
        return object;
    }

    void giveBack(const Ref<Object>& object, bool toParent) {
        Member* member = find(object);
        if (!member) return;
        member->lifetime.cancel();
        // Asked before the mark is cleared, since a cleared mark alone makes a member free.
        bool wasFree = isFree(*member);
        member->out = false;
        // A second return keeps the old stamp and so leaves the order of the free ones as it was.
        if (!wasFree) member->since = ++changes;
        show(object, false);
        if ((toParent || rules.backToParent) && object && object->parent() != parent)
            object->setParent(parent, false);
    }
};

Pool::Pool(Ref<Object> source, Ref<Object> parent, Rules rules) : stock(std::make_shared<Stock>()) {
    stock->source = source;
    stock->parent = parent;
    stock->rules = std::move(rules);
}

void Pool::fill(int count) {
    // Destroyed copies would otherwise count towards `most`. With a limit of 10 and 8 alive,
    // fill(5) makes 2 and stops at the first refusal.
    stock->forgetDestroyed();
    while (count-- > 0 && stock->make()) {
    }
}

// A negative difference makes nothing: fillUpTo(5) with 8 alive asks for -3.
void Pool::fillUpTo(int count) { fill(count - size()); }

Ref<Object> Pool::takeHidden() { return stock->takeHidden(); }

Ref<Object> Pool::take(const std::function<void(Object&)>& prepare) {
    Ref<Object> object = takeHidden();
    if (object && prepare) prepare(*object);
    // Tested again, as the preparation may have destroyed the object.
    if (object) stock->show(object, true);
    return object;
}

Ref<Object> Pool::take(Vec3 position, Quat turn) {
    return take([&](Object& object) {
        object.setTurn(turn);
        object.setPosition(position);
    });
}

Ref<Object> Pool::takeUnder(Ref<Object> parent) {
    return take([&](Object& object) { object.setParent(parent, false); });
}

bool Pool::lastWasNew() const { return stock->lastWasNew; }

void Pool::giveBack(Ref<Object> object) { stock->giveBack(object, false); }

void Pool::giveBackAfter(Ref<Object> object, float seconds) {
    Stock::Member* member = stock->find(object);
    if (!member) return;
    member->lifetime.cancel();
    // Held weakly, so a pending return does not keep the stock of a dropped pool alive. A new call
    // replaces the earlier timer.
    member->lifetime = afterOn(*object, seconds, [held = stock->weak_from_this()](Object& due) {
        if (auto stock = held.lock()) stock->giveBack(due, false);
    });
}

void Pool::giveAllBack(bool toParent) {
    // Walks a list of its own, so rules and hooks may change the members meanwhile. Free copies
    // are gone through too, which brings them back under the parent when toParent is set.
    for (Ref<Object>& object : all()) stock->giveBack(object, toParent);
}

bool Pool::giveBackToItsPool(Ref<Object> object) {
    for (Stock* stock : Stock::all()) {
        if (!stock->find(object)) continue;
        // Owning the stock here keeps it alive should a hook drop the last Pool. Returning at once
        // also means the list of stocks is not walked on after hooks may have changed it.
        stock->shared_from_this()->giveBack(object, false);
        return true;
    }
    return false;
}

void Pool::destroyAll() {
    // The list is emptied first, so whatever the destruction sets off finds a pool without
    // members.
    for (Stock::Member& member : std::exchange(stock->members, {})) destroy(member.object);
}

int Pool::size() const { return int(all().size()); }

std::vector<Ref<Object>> Pool::all() const {
    std::vector<Ref<Object>> found;
    for (const Stock::Member& member : stock->members)
        if (!member.gone()) found.push_back(member.object);
    return found;
}

std::vector<Ref<Object>> Pool::inUse() const {
    std::vector<Ref<Object>> used;
    for (const Stock::Member& member : stock->members)
        if (!member.gone() && !stock->isFree(member)) used.push_back(member.object);
    return used;
}

void restore(Object& copy, const Object& source) {
    CopyMap map;
    auto pair = [&](auto& self, Object& to, const Object& from) -> void {
        map.add(from, to);
        // Paired by position and only where the classes agree; components beyond the shorter list
        // are left alone.
        for (size_t i = 0; i < std::min(to.components().size(), from.components().size()); i++)
            if (&to.components()[i]->classInfo() == &from.components()[i]->classInfo())
                map.add(*from.components()[i], *to.components()[i]);
        // A child needs the same place and name. With Icon, Label in the template and Icon, Badge
        // in the copy, only Icon is paired, and everything below Badge keeps its values.
        for (int i = 0; i < std::min(to.childCount(), from.childCount()); i++)
            if (to.child(i).name == from.child(i).name) self(self, to.child(i), from.child(i));
    };
    pair(pair, copy, source);
    map.close();
    // Runs after all pairs are known, because copyFields gets the map and a field may refer to a
    // part that comes later in the tree.
    auto put = [&](auto& self, const Object& from, bool top) -> void {
        auto* to = static_cast<Object*>(map.find(const_cast<Object*>(&from)));
        // Getting the template's own object back means that it has no partner, so its whole branch
        // is skipped.
        if (to == &from) return;
        WorldParts::copyPose(*to, from);
        to->tag = from.tag;
        to->layer = from.layer;
        // The top object's own switch is left to the taking, which shows it later.
        if (!top) to->setOn(from.on());
        for (Component* part : from.components()) {
            auto* mine = static_cast<Component*>(map.find(part));
            if (mine == part) continue;
            copyFields(*mine, *part, map);
            mine->setOn(part->on());
        }
        for (const Object* child : from.childList()) self(self, *child, false);
    };
    put(put, source, true);
    WorldParts::fieldsWritten(copy);
}
