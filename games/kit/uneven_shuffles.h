#pragma once
// Shuffles that, unlike shuffled(), make some orders likelier than others or never give them.
#include "engine/base/random.h"

// Each place in turn changes with any.
template <class Item>
void swapEachWithAny(std::vector<Item>& list) {
    for (Item& item : list) std::swap(item, list[randomInt(0, int(list.size()))]);
}

// Each place in turn changes with any but the last, so the last item never stays last.
template <class Item>
void swapEachWithAnyButLast(std::vector<Item>& list) {
    if (list.size() < 2) return;
    for (Item& item : list) std::swap(item, list[randomInt(0, int(list.size()) - 1)]);
}

// From the end, each place changes with an earlier one, so no item stays where it was.
template <class Item>
void swapEachWithEarlier(std::vector<Item>& list) {
    for (int i = int(list.size()) - 1; i > 0; i--) std::swap(list[i], list[randomInt(0, i)]);
}
