/*
 * Supplies the logic behind the road's data: bonuses are drawn from two tables or read from text,
 * a patrol's place follows from the time alone, and a level's length is the sum of its chunks.
 */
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

std::optional<Bonus> Bonus::parsed(const std::string& text) {
    // substr(1) drops the sign, so "+10" gives 10; on an empty text it would throw.
    const std::optional<int> value = parseInt(text.empty() ? text : text.substr(1));
    if (!value || *value < 1 || (text[0] != '+' && text[0] != 'x')) return {};
    return Bonus{text[0] == '+' ? Type::Add : Type::Multiply, *value};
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
