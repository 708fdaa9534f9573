#include "games/runners/crowd_runner/road.h"

#include "engine/base/text.h"

namespace runners::crowd_runner {

namespace {
constexpr int addValues[] = {10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 80, 90, 100};
constexpr int multiplyValues[] = {2, 3, 4, 5, 6, 7, 8};
}  // namespace

Bonus Bonus::drawn(Random& chance) {
    if (chance.wholeNumber(0, 2) == 0) return {Type::Add, pick(addValues, chance)};
    return {Type::Multiply, pick(multiplyValues, chance)};
}

float Patrol::x(float time) const {
    return mixSmooth(minMaxX.x, minMaxX.y, pingPong(time / patrolDuration, 1));
}

float LevelSequence::length() const {
    float sum = 0;
    for (const RoadChunk& chunk : chunks) sum += chunk.length;
    return sum;
}

}  // namespace runners::crowd_runner

void FieldType<runners::crowd_runner::Bonus>::read(Bonus& field, const Node& node, ContentReader& reader) {
    const std::string& text = reader.readText(node);
    const std::optional<int> value = parseInt(text.empty() ? text : text.substr(1));
    if (!value || *value < 1 || (text[0] != '+' && text[0] != 'x'))
        reader.fail(node, "expected a bonus such as \"+10\" or \"x2\"");
    field = {text[0] == '+' ? Bonus::Type::Add : Bonus::Type::Multiply, *value};
}
