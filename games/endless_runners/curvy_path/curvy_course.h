#pragma once
// What lies on the road, one after the other, apart from the road itself. Colours are numbers from 1 to 3.
#include <optional>
#include <vector>

namespace endless_runners::curvy_path {

struct Spawn {
    enum class Kind { row, moveBall, slope } kind = Kind::row;
    std::vector<int> colors;  // of the balls in the middle, right and left; else of this one thing
    int lane = 0;             // where a ball begins to swing: 1 right, -1 left
    std::optional<int> coin;  // the lane of one behind the row
};

// Rows of balls or single ones that swing, and between them slopes that give the player's ball a new colour.
class Course {
public:
    static constexpr int firstColor = 3;

    Spawn next();

private:
    Spawn slope();

    int score = 0, randomScore = 10;  // balls since the last slope, and how many there will be
    int oldColor = firstColor;
    std::optional<int> moveBall;  // the colour of those that swing until the next slope
    std::vector<int> row{3, 2, 1};
};

}  // namespace endless_runners::curvy_path
