#pragma once
// Whether a list has this item: if (holds(visited, cell)) …
#include <algorithm>

template <class List, class Item>
bool holds(const List& list, const Item& item) {
    return std::find(std::begin(list), std::end(list), item) != std::end(list);
}
