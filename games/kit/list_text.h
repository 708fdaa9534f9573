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

// Of texts that hold no quotation marks: ["a", "b"].
template <class List>
std::string quotedListText(const List& texts) {
    return listText(texts, [](const std::string& text) { return '"' + text + '"'; });
}
