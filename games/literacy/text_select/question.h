#pragma once
// Which characters of a text are hidden, and what is offered for them.
#include <string>
#include <vector>

namespace literacy::text_select {

struct Question {
    std::vector<int> blanks;  // places in the text, from the left
    std::vector<std::string> options;
    int right = 0;
};

// No two options read alike, and in a sum only the right one makes it true.
Question questionFor(const std::string& text, int level, const std::vector<std::string>& DiSanZhe);

}  // namespace literacy::text_select
