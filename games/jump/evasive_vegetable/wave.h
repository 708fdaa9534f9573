#pragma once
// One wave, apart from the screen: pillars of many heights stand side by side, and above each hangs a
// smasher. All of them come down onto their pillars but one, which stops higher up.
#include <vector>

#include "engine/base/math.h"

namespace jump::evasive_vegetable {

struct Wave {
    struct Column {
        float x;    // of its middle
        float top;  // of its pillar
    };
    static constexpr float safeGap = 1.5f;

    float width = 0;  // of each column
    std::vector<Column> columns;
    int safe = 0;

    // Where the smasher's lower edge stops.
    float closed(int column) const { return columns[column].top + (column == safe ? safeGap : 0); }
};

// Columns from edge to edge of the view, whose middle is 0.
Wave drawWave(Vec2 halfView, int fewest, int most);

float countdownSeconds(int difficulty);

}  // namespace jump::evasive_vegetable
