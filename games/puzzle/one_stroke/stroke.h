#pragma once
// A figure of dots and edges, and the rules of drawing it in one stroke. A dot goes by its grid number.
#include <optional>
#include <string>
#include <vector>

#include "engine/base/json.h"
#include "engine/base/math.h"

namespace puzzle::one_stroke {

// One edge.
struct OneLine_Ways {
    int startingGridPosition = 0, endGridPositon = 0;
    int solutionPosition = 0;  // its step in the solution, when it is drawn once
    int pathTag = 0;           // how often it must be drawn; 0 means once
    int direction = 0;         // above 1: only from its start to its end
    std::string solutions;     // its steps when it is drawn more often: "2_s,7_e", with "s" from its start

    int passes() const { return std::max(pathTag, 1); }
    bool oneWay() const { return direction > 1; }
    RECORD(startingGridPosition, endGridPositon, solutionPosition, pathTag, direction, solutions)
};
using Figure = std::vector<OneLine_Ways>;

// One package.
struct LevelConfig {
    std::string Name;
    std::vector<std::string> TextList;
    RECORD(Name, TextList)
};

Figure ReadJson(const std::string& levelText);  // the edges as JSON objects, joined by "="

namespace OneLine_GridManager {
Vec2 placeOf(int dot);  // on the board
}

// Along one edge, once.
struct Pass {
    int edge = 0, from = 0, to = 0;
    bool operator==(const Pass&) const = default;
};

std::vector<Pass> solutionOf(const Figure& figure);

class Stroke {
public:
    explicit Stroke(Figure figure = {}) : ways(std::move(figure)) {}

    const Figure& figure() const { return ways; }
    bool isStarted() const { return !connetedPaths.empty(); }
    int end() const { return connetedPaths.back().to; }  // once it is started
    int length() const { return int(connetedPaths.size()); }
    int passesLeft(int edge) const;
    bool complete() const;

    std::vector<Pass> offers(int dot) const;  // none from a dot where the stroke cannot go on
    void draw(Pass offered) { connetedPaths.push_back(offered); }
    std::optional<Pass> undo();

private:
    Figure ways;
    std::vector<Pass> connetedPaths;
};

}  // namespace puzzle::one_stroke
