#pragma once
#include "engine/world/world.h"

// Shows one child for each item: reuses the children in their order, copies the template for missing ones and
// hides the rest. The first `spared` children are left as they are.
//
//     fillList(*list, row, names, [](Object& row, const std::string& name) { row.get<Text>()->text = name;
//     });
void fillList(Object& list, const Ref<Object>& pattern, int count,
              const std::function<void(Object& row, int number)>& fill, int spared = 0);

template <class Items, class Fill>
    requires requires(const Items& items) { items.size(), items[0]; }
void fillList(Object& list, const Ref<Object>& pattern, const Items& items, Fill fill, int spared = 0) {
    fillList(
        list, pattern, int(items.size()),
        [&](Object& row, int number) {
            if constexpr (std::is_invocable_v<Fill, Object&, decltype(items[0]), int>)
                fill(row, items[number], number);
            else fill(row, items[number]);
        },
        spared);
}
