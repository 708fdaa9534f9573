#pragma once
// For level makers: a list as data files have it, "[1, 2, 3]".
//
//     listText(level.walls, [](Cell cell) { return formatText("[{}, {}]", cell.x, cell.y); })
#include <string>

template <class List, class Write>
std::string listText(const List& list, Write write) {
    std::string text;
    for (const auto& item : list) text += (text.empty() ? "" : ", ") + write(item);
    return "[" + text + "]";
}
