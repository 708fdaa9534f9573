/*
 * Keeps components in groups sorted by start order. Each component holds its own place in its
 * group, so leaving needs no search and only blanks the slot. closeGaps later moves the rest up in
 * their old order.
 */
#include <algorithm>

#include "engine/world/world_parts.h"

HookList::Group& HookList::group(int order) {
    auto at = std::lower_bound(groups.begin(), groups.end(), order,
                               [](const auto& group, int order) { return group->order < order; });
    if (at == groups.end() || (*at)->order != order)
        at = groups.insert(at, std::make_unique<Group>(Group{order}));
    return **at;
}

void HookList::add(Component& component) {
    int& place = component.places[number];
    if (place >= 0) return;
    Group& mine = group(component.classInfo().startOrder);
    place = int(mine.members.size());
    mine.members.push_back(&component);
}

void HookList::remove(Component& component, int order) {
    int& place = component.places[number];
    if (place < 0) return;
    Group& mine = group(order);
    // The slot stays, so the places of the later members hold until closeGaps renumbers them.
    mine.members[place] = nullptr;
    mine.gaps++;
    place = -1;
}

void HookList::closeGaps(Group& group) {
    if (!group.gaps) return;
    int kept = 0;
    for (Component* member : group.members)
        if (member) {
            member->places[number] = kept;
            group.members[kept++] = member;
        }
    group.members.resize(kept);
    group.gaps = 0;
}
