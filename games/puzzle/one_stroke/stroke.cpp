#include "games/puzzle/one_stroke/stroke.h"

#include "engine/base/text.h"

namespace puzzle::one_stroke {

namespace {
constexpr int columns = 10;
constexpr Vec2 pitch{0.6666667f, -0.7f * 0.6666667f};
constexpr Vec2 corner{-2.6666667f, 3.7f};
}  // namespace

Figure ReadJson(const std::string& levelText) {
    Figure figure;
    for (const std::string& edge : split(trimmed(levelText), "="))
        figure.push_back(fromJson<OneLine_Ways>(edge));
    return figure;
}

// A multiple of ten lies at the left end of the row that it closes.
Vec2 OneLine_GridManager::placeOf(int dot) {
    return corner + pitch * Vec2(dot % columns, (dot - 1) / columns);
}

std::vector<Pass> solutionOf(const Figure& figure) {
    std::map<int, Pass> steps;
    for (int edge = 0; edge < int(figure.size()); edge++) {
        const OneLine_Ways& way = figure[edge];
        const Pass forth{edge, way.startingGridPosition, way.endGridPositon};
        if (way.passes() == 1) {
            steps[way.solutionPosition] = forth;
            continue;
        }
        for (const std::string& entry : split(way.solutions, ",")) {
            const std::vector<std::string> parts = split(entry, "_");
            const bool fromStart = parts.at(1).find('s') != std::string::npos;
            steps[parseInt(parts[0]).value()] = fromStart ? forth : Pass{edge, forth.to, forth.from};
        }
    }
    std::vector<Pass> solution;
    for (const auto& [step, pass] : steps) solution.push_back(pass);
    return solution;
}

int Stroke::passesLeft(int edge) const {
    return ways[edge].passes() - int(std::count_if(connetedPaths.begin(), connetedPaths.end(),
                                                   [&](const Pass& pass) { return pass.edge == edge; }));
}

bool Stroke::complete() const {
    int passes = 0;
    for (const OneLine_Ways& way : ways) passes += way.passes();
    return length() == passes;
}

std::vector<Pass> Stroke::offers(int dot) const {
    std::vector<Pass> offered;
    if (isStarted() && dot != end()) return offered;
    for (int edge = 0; edge < int(ways.size()); edge++) {
        const OneLine_Ways& way = ways[edge];
        const bool forth = dot == way.startingGridPosition, back = dot == way.endGridPositon && !way.oneWay();
        if ((forth || back) && passesLeft(edge) > 0)
            offered.push_back({edge, dot, forth ? way.endGridPositon : way.startingGridPosition});
    }
    return offered;
}

std::optional<Pass> Stroke::undo() {
    if (!isStarted()) return {};
    const Pass last = connetedPaths.back();
    connetedPaths.pop_back();
    return last;
}

}  // namespace puzzle::one_stroke
