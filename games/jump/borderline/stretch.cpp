#include "games/jump/borderline/stretch.h"

#include <algorithm>
#include <array>

#include "engine/base/format.h"
#include "engine/base/heading.h"
#include "engine/base/random.h"
#include "engine/base/smoothing.h"

namespace jump::borderline {

namespace {
constexpr int walkSteps = 50;  // each one unit long
constexpr float bend = 30;     // degrees a step
constexpr int firstThing = 20;
constexpr float loopRadius = 0.75f;
constexpr int loopSteps = 48;
constexpr float slack = 0.12f;   // the bead cuts bends a little
constexpr float timeToMove = 2;  // units that it travels with both ways free
constexpr int lanes = 3;

bool atOdds() { return randomFloat(0.1f, 1) > 0.5f; }
}  // namespace

float Stretch::lastAngle() const { return angleOf(points.back() - points[points.size() - 2]); }

std::vector<Vec2> drawnWalk(Vec2 start, float heading) {
    std::vector<Vec2> points{start};
    std::array<int, 3> left{3, 2, 2};  // steps to the right, straight on, to the left
    int kind = 0;
    while (int(points.size()) < walkSteps) {
        int& steps = left[size_t(kind + 1)];
        if (steps <= 0) {
            float next = 0;
            do next = float(randomInt(0, 180));
            while (std::abs(next - heading) < 30 || std::abs(next - heading) > 90);
            heading = next;
            kind = randomInt(-1, 2);
            left[size_t(kind + 1)] = randomInt(0, kind == 0 ? 2 : 6);
        } else {
            heading = std::clamp(heading + float(kind) * bend, 0.0f, 180.0f);
            steps -= heading == 0 || heading == 180 ? 2 : 1;
        }
        points.push_back(points.back() + wayAt(heading));
    }
    return points;
}

// One Bézier curve through the first point and the last, drawn to all between.
std::vector<Vec2> MakeSmoothCurve(std::vector<Vec2> points, float smoothness) {
    const int count = int(points.size()) * rounded(std::max(smoothness, 1.0f));
    std::vector<Vec2> samples;
    for (int i = 0; i < count; i++) {
        const float part = count > 1 ? float(i) / float(count - 1) : 0;
        std::vector<Vec2> mixed = points;
        for (size_t level = points.size() - 1; level > 0; level--)
            for (size_t k = 0; k < level; k++) mixed[k] += (mixed[k + 1] - mixed[k]) * part;
        samples.push_back(mixed.front());
    }
    return samples;
}

Stretch decorated(std::vector<Vec2> curve) {
    Stretch stretch{.points = std::move(curve)};
    std::vector<Vec2>& points = stretch.points;
    for (int i = firstThing; i < int(points.size()); i++) {
        if (!atOdds()) continue;
        const Vec2 step = points[size_t(i)] - points[size_t(i) - 1];
        const Vec2 middle = points[size_t(i) - 1] + step / 2.0f;
        const float along = std::abs(angleOf(step));
        auto sew = [&](std::string what, float turn, Vec2 place) -> Sewn& {
            return stretch.things.emplace_back(Sewn{std::move(what), i, place, turn});
        };
        switch (randomInt(1, 6)) {
            case 1:
                sew("b_center", along - 90, middle);
                i += 20;
                break;
            case 2:
                sew("b_sides", along, middle);
                i += 20;
                break;
            case 3:
                sew("b_side", along + (atOdds() ? 270 : 90), middle);
                i += 20;
                break;
            case 4: {
                const float side = atOdds() ? 1 : -1;  // it turns to the left, or to the right
                const Vec2 center = middle + wayAt(along + 90 * side) * loopRadius;
                std::vector<Vec2> loop;
                for (int n = 0; n <= loopSteps; n++)
                    loop.push_back(center +
                                   wayAt(along + side * (360.0f * float(n) / loopSteps - 90)) * loopRadius);
                points.insert(points.begin() + i, loop.begin(), loop.end());
                if (randomFloat() > 0.6f) sew("b_circle", along - 90, center);
                i += 90;
                break;
            }
            default:
                sew(formatText("b_JIangli{0}", randomInt(1, 4)), along, middle).second = randomInt(0, 2) == 1;
                i += 100;
        }
    }
    return stretch;
}

// ---- Can it be won?

namespace {
std::vector<std::array<bool, lanes>> blockedWays(const std::vector<Vec2>& way,
                                                 const std::vector<Button>& buttons) {
    std::vector<std::array<bool, lanes>> blocked(way.size(), {false, false, false});
    for (size_t i = 0; i + 1 < way.size(); i++) {
        const Vec2 along = normalized(way[i + 1] - way[i]), right(along.y, -along.x);
        for (int lane = 0; lane < lanes; lane++) {
            const Vec2 bead = way[i] + right * aside * float(lane - 1);
            for (const Button& button : buttons)
                if (glm::distance(bead, button.place) < beadRadius + button.radius + slack)
                    blocked[i][size_t(lane)] = true;
        }
    }
    return blocked;
}
}  // namespace

bool passable(const std::vector<Vec2>& way, const std::vector<Button>& buttons, bool setsOut) {
    const auto blocked = blockedWays(way, buttons);
    std::array<bool, lanes> reached{!setsOut, true, !setsOut};
    std::array<float, lanes> free{};  // units for which it has been
    for (size_t i = 1; i < way.size(); i++) {
        for (size_t lane = 0; lane < lanes; lane++) {
            free[lane] = blocked[i][lane] ? 0 : free[lane] + glm::distance(way[i - 1], way[i]);
            reached[lane] = reached[lane] && !blocked[i][lane];
        }
        const auto before = reached;
        for (size_t lane = 0; lane + 1 < lanes; lane++) {
            if (std::min(free[lane], free[lane + 1]) < timeToMove) continue;
            reached[lane] = reached[lane] || before[lane + 1];
            reached[lane + 1] = reached[lane + 1] || before[lane];
        }
    }
    return reached[0] || reached[1] || reached[2];
}

}  // namespace jump::borderline
