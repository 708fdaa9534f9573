/*
 * Strews a hill with random things until a simulated child beats the level's target on it. deal
 * throws the things in and scoreOf plays a round on a copy of them, choosing shots by points per
 * second. Choice and clock both rest on firstMet, for what a shot meets, and shotTime, for what it
 * costs.
 */
#include "games/action/gold_miner/hill.h"

#include "games/kit/random_place.h"

namespace action::gold_miner {

namespace {
constexpr int moreThanTarget = 100;
constexpr int deals = 200, children = 5;  // who try a hill
constexpr float tremble = 0.2f;           // seconds

constexpr float step = 2;  // degrees
constexpr int steps = int((Swing::most - Swing::least) / step);
}  // namespace

Vec2 Swing::direction(float angle) { return {std::cos(glm::radians(angle)), -std::sin(glm::radians(angle))}; }

void Hill::deal(const Level& rules, const Swing& swing) {
    // The first hill on which one of five tries scores above the target is kept; an equal score is
    // not enough. If all 200 deals fail, the last hill stays.
    for (int i = 0; i < deals; i++) {
        strew(rules.TargetFraction);
        for (int child = 0; child < children; child++)
            if (scoreOf(rules.GameTimes, swing) > rules.TargetFraction) return;
    }
}

void Hill::strew(int target) {
    things.clear();
    // Stones count below zero and so put off the end. For a target of 200 the sum must reach 300.
    for (int sum = 0; sum < target + moreThanTarget;) {
        const int kind = randomInt(0, int(std::size(kinds)));
        things.push_back({kind, sizes[size_t(kind)], randomIn({low, high})});
        sum += kinds[kind].fraction;
    }
}

// ---- Who tries it

int Hill::scoreOf(int seconds, const Swing& swing) const {
    std::vector<Buried> left = things;
    // steps is 80, so 40 is straight down at 90 degrees, and 100 is on the way back, at 10 + 2 *
    // 60 = 130.
    int at = steps / 2, score = 0;  // of the swing: there and back again
    const float stepTime = step / swing.angleSpeed;
    const auto angleAt = [](int at) {
        return Swing::least + step * float(at <= steps ? at : 2 * steps - at);
    };
    for (float time = float(seconds); !std::ranges::all_of(left, &Buried::isStone);) {
        int wait = 0;
        float most = 0;
        for (int i = 1; i <= 2 * steps; i++) {
            const Vec2 way = Swing::direction(angleAt((at + i) % (2 * steps)));
            const int met = firstMet(left, swing.wheel, way);
            if (met < 0) continue;
            const float gain =
                float(left[size_t(met)].fraction()) / (float(i) * stepTime + shotTime(left, met, way, swing));
            if (gain > most) most = gain, wait = i;
        }
        wait = std::max(wait + int(std::round(randomFloat(-tremble, tremble) / stepTime)), 0);
        at = (at + wait) % (2 * steps);
        const Vec2 way = Swing::direction(angleAt(at));
        const int met = firstMet(left, swing.wheel, way);
        time -= float(wait) * stepTime + shotTime(left, met, way, swing);
        // A catch that would come home after the time is up brings nothing.
        if (time < 0) break;
        if (met < 0) continue;
        score += left[size_t(met)].fraction();
        left.erase(left.begin() + met);
    }
    return score;
}

float Hill::shotTime(const std::vector<Buried>& left, int met, Vec2 way, const Swing& swing) const {
    const float toSide =
        std::abs(way.x) > 0.01f ? ((way.x > 0 ? high.x : low.x) - swing.wheel.x) / way.x : 100;
    float out = std::min(toSide, (low.y - swing.wheel.y) / way.y);
    if (met >= 0)
        out = glm::distance(left[size_t(met)].place, swing.wheel) - left[size_t(met)].radius - Swing::reach;
    out = std::max(out - swing.rope, 0.0f);
    // An empty shot travels out and back at full speed, a factor of 2; with a catch it is 1 + 1 /
    // 0.85, about 2.18.
    return out / swing.moveSpeed * (met < 0 ? 2 : 1 + 1 / Swing::loaded);
}

}  // namespace action::gold_miner
