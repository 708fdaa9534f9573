#include "engine/ui/fill_list.h"

void fillList(Object& list, const Ref<Object>& pattern, int count,
              const std::function<void(Object& row, int number)>& fill, int spared) {
    std::vector<Ref<Object>> rows;
    for (auto& child : list.children())
        if (!child->doomed()) rows.push_back(child);
    rows.erase(rows.begin(), rows.begin() + std::min(spared, int(rows.size())));
    for (int number = 0; number < count; number++) {
        if (number == int(rows.size())) rows.push_back(copy(pattern, Ref<Object>(list)));
        // Filled before it shows, so that its first frame is right.
        fill(*rows[number], number);
        rows[number]->setOn(true);
    }
    for (int number = count; number < int(rows.size()); number++) rows[number]->setOn(false);
}
