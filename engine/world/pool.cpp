#include "engine/world/pool.h"

#include "engine/base/random.h"
#include "engine/world/world_parts.h"

bool Pool::isFree(const Member& member) const {
    return rules.isFree ? rules.isFree(*member.object) : !member.object->on();
}

Pool::Member* Pool::make() {
    if (!source || (rules.most > 0 && size() >= rules.most)) return nullptr;
    Ref<Object> made = copyHiddenAside(source);
    if (!rules.cloneNames) made->name = source->name;
    made->setParent(parent, false);
    return &members.emplace_back(Member{made, ++changes});
}

void Pool::fill(int count) {
    while (count-- > 0 && make()) {
    }
}

Pool::Member* Pool::pickFree() {
    std::vector<Member*> free;
    for (Member& member : members)
        if (isFree(member)) free.push_back(&member);
    if (free.empty()) return nullptr;
    auto older = [](Member* a, Member* b) { return a->since < b->since; };
    switch (rules.pick) {
        case Pick::any:
            return pick(free);
        case Pick::longestFree:
            return *std::min_element(free.begin(), free.end(), older);
        case Pick::lastReturned:
            return *std::max_element(free.begin(), free.end(), older);
        default:
            return free.front();
    }
}

Ref<Object> Pool::takeAnd(const std::function<void(Object&)>& place) {
    std::erase_if(members, [](const Member& member) { return !member.object || member.object->doomed(); });
    Member* chosen = pickFree();
    if (!chosen && rules.empty == Empty::make) {
        size_t before = members.size();
        fill(std::max(1, rules.makeAtOnce));
        if (members.size() > before) chosen = &members[before];
    }
    if (!chosen && rules.empty != Empty::giveNothing && !members.empty()) {
        chosen = &*std::min_element(members.begin(), members.end(),
                                    [](const Member& a, const Member& b) { return a.since < b.since; });
        chosen->object->setOn(false);
    }
    if (!chosen) return {};
    chosen->since = ++changes;
    Ref<Object> object = chosen->object;
    if (rules.restore && source) restore(*object, *source);
    place(*object);
    object->setOn(true);
    return object;
}

Ref<Object> Pool::take() {
    return takeAnd([](Object&) {});
}

Ref<Object> Pool::take(Vec3 position, Quat turn) {
    return takeAnd([&](Object& object) {
        object.setTurn(turn);
        object.setPosition(position);
    });
}

void Pool::giveBack(Ref<Object> object) {
    for (Member& member : members)
        if (member.object == object && !isFree(member)) {
            object->setOn(false);
            member.since = ++changes;
        }
}

void Pool::giveAllBack() {
    for (Ref<Object>& object : inUse()) giveBack(object);
}

std::vector<Ref<Object>> Pool::inUse() const {
    std::vector<Ref<Object>> used;
    for (const Member& member : members)
        if (member.object && !isFree(member)) used.push_back(member.object);
    return used;
}

void restore(Object& copy, const Object& source) {
    CopyMap map;
    auto pair = [&](auto& self, Object& to, const Object& from) -> void {
        map.add(from, to);
        for (size_t i = 0; i < std::min(to.components().size(), from.components().size()); i++)
            if (&to.components()[i]->classInfo() == &from.components()[i]->classInfo())
                map.add(*from.components()[i], *to.components()[i]);
        for (int i = 0; i < std::min(to.childCount(), from.childCount()); i++)
            if (to.child(i).name == from.child(i).name) self(self, to.child(i), from.child(i));
    };
    pair(pair, copy, source);
    map.close();
    auto put = [&](auto& self, const Object& from, bool top) -> void {
        auto* to = static_cast<Object*>(map.find(const_cast<Object*>(&from)));
        if (to == &from) return;
        WorldParts::copyPose(*to, from);
        to->tag = from.tag;
        to->layer = from.layer;
        if (!top) to->setOn(from.on());
        for (Component* part : from.components()) {
            auto* mine = static_cast<Component*>(map.find(part));
            if (mine == part) continue;
            for (const Field& field : part->classInfo().fields)
                field.kind->copy(field.in(*mine), field.in(*part), map);
            mine->setOn(part->on());
        }
        for (const Object* child : from.childList()) self(self, *child, false);
    };
    put(put, source, true);
    WorldParts::fieldsWritten(copy);
}
