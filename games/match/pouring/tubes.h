#pragma once
// What the two pouring games share, without a screen: tubes of coloured units, and pours.
#include <vector>

namespace match::pouring {

constexpr int tubeCapacity = 4;
constexpr int colorCount = 10;

using Tube = std::vector<int>;  // a colour for each unit, from the bottom
using Tubes = std::vector<Tube>;

enum class PourRule { asMuchAsFits, wholeRun };

struct Pour {
    int from = 0, to = 0;
};

int topRun(const Tube& tube);       // units of the top colour that lie together
bool isComplete(const Tube& tube);  // full of one colour
bool isSorted(const Tubes& tubes);  // no tube has two colours, and no colour two tubes

int unitsPoured(const Tube& from, const Tube& to, PourRule rule);  // 0: it is refused
void makePour(Tubes& tubes, Pour pour, PourRule rule);

}  // namespace match::pouring
