#include "games/action/catch_doll/layout.h"

#include <algorithm>

#include "engine/base/random.h"

namespace action::catch_doll {

namespace {
constexpr Catch catches[] = {
    {50, 0.8f, 0.42f},  {100, 1.4f, 0.52f}, {250, 2.2f, 0.68f}, {500, 2.9f, 0.88f},  // dolls
    {20, 2.2f, 0.5f},   {60, 3.1f, 0.72f},                                           // what somebody ate here
    {600, 0.6f, 0.36f}, {150, 0.5f, 0.45f}, {0, 1.6f, 0.5f},    {0, 0, 0.5f},
};
constexpr float highest = 1.2f, apart = 0.35f;
constexpr float ampleness = 1.75f;  // all there is, in parts of the target
constexpr int draws = 60, most = 24;
constexpr int firstSeed = 1000;  // with these each level can be won by a hand that taps late

struct Share {
    Kind kind;
    int from, weight;  // level, part of the draws
};
constexpr Share shares[] = {{Kind::middle, 1, 6}, {Kind::small, 1, 3}, {Kind::large, 1, 5},
                            {Kind::crumb, 2, 2},  {Kind::huge, 3, 3},  {Kind::mouse, 4, 2},
                            {Kind::gift, 6, 1},   {Kind::crust, 8, 2}, {Kind::button, 10, 2},
                            {Kind::bottle, 14, 1}};

Kind drawKind(int level, Random& source) {
    int sum = 0;
    const auto part = [&](const Share& one) {
        // Later levels ask for more, so what is worth more comes more often.
        const int richer = one.kind == Kind::huge || one.kind == Kind::button ? level / 12 : 0;
        return level < one.from ? 0 : one.weight + richer;
    };
    for (const Share& one : shares) sum += part(one);
    int drawn = source.wholeNumber(0, sum);
    for (const Share& one : shares)
        if ((drawn -= part(one)) < 0) return one.kind;
    return Kind::middle;
}
}  // namespace

const Catch& about(Kind kind) { return catches[size_t(kind)]; }

int GetScoreTarget(int level) { return level <= 81 ? 550 + 50 * level : 4600; }

std::vector<Thing> layoutOf(int level) {
    Random source{uint64_t(level + firstSeed)};
    std::vector<Thing> things;
    float value = 0;
    for (int i = 0; value < ampleness * float(GetScoreTarget(level)) && int(things.size()) < most; i++) {
        const Kind kind = int(things.size()) + 6 > most ? Kind::button : drawKind(level, source);
        const float radius = about(kind).radius;
        for (int draw = 0; draw < draws; draw++) {
            const Vec2 place(source.number(-fieldHalf.x + radius, fieldHalf.x - radius),
                             source.number(-fieldHalf.y + radius, highest - radius));
            const bool isFree = std::ranges::none_of(things, [&](const Thing& one) {
                return glm::distance(one.place, place) < about(one.kind).radius + radius + apart;
            });
            if (!isFree) continue;
            things.push_back({kind, place});
            value += float(about(kind).value);
            break;
        }
        if (i > 200) break;
    }
    return things;
}

}  // namespace action::catch_doll
