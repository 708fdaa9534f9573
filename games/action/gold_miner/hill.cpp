#include "games/action/gold_miner/hill.h"

#include "games/kit/random_place.h"

namespace action::gold_miner {

namespace {
constexpr int moreThanTarget = 100;
constexpr int fewestGood = 5, mostThings = 26, deals = 200;
constexpr int roomFor = 16;  // things of their usual size
constexpr float largest = 1.35f;
constexpr int placesTried = 12;

constexpr int aiming = 5, tapping = 8;              // children who try a hill
constexpr float hesitation = 0.6f, tremble = 0.2f;  // seconds
// So many of those who only tap may win, from this level on.
constexpr std::pair<int, int> luckFrom[] = {{1, 8}, {4, 6}, {8, 4}, {14, 2}, {24, 1}};

constexpr float step = 2;  // degrees
constexpr int steps = int((Swing::most - Swing::least) / step);
}  // namespace

Vec2 Swing::direction(float angle) { return {std::cos(glm::radians(angle)), -std::sin(glm::radians(angle))}; }

void Hill::deal(const Level& rules, int number, const Swing& swing) {
    int luck = 0;
    for (auto [from, lucky] : luckFrom)
        if (number >= from) luck = lucky;
    const int target = rules.TargetFraction;
    Hill best;
    int most = -100;
    for (int i = 0; i < deals && most < aiming; i++) {
        strew(target, number);
        const auto isGood = [](const Buried& thing) { return !thing.isStone(); };
        const auto winsAlone = [&](const Buried& thing) { return thing.fraction() > target; };
        if (things.size() > mostThings || std::ranges::count_if(things, isGood) < fewestGood ||
            std::ranges::any_of(things, winsAlone))
            continue;
        int won = 0, lucky = 0;
        for (int i = 0; i < aiming; i++) won += scoreOf(true, rules.GameTimes, swing) > target;
        for (int i = 0; i < tapping; i++) lucky += scoreOf(false, rules.GameTimes, swing) > target;
        const int worth = won - std::max(lucky - luck, 0);
        if (worth > most) best = *this, most = worth;
    }
    if (!best.things.empty()) *this = best;
}

void Hill::strew(int target, int number) {
    std::vector<int> dealt;
    for (int sum = 0; sum < target + moreThanTarget;) {
        const int kind = randomInt(0, int(std::size(kinds)));
        if (number == 1 && kinds[kind].fraction < 0) continue;  // stones come later
        dealt.push_back(kind);
        sum += kinds[kind].fraction;
    }
    scale = std::clamp(std::sqrt(float(roomFor) / float(dealt.size())), 1.0f, largest);
    things.clear();
    for (int kind : dealt) {
        const float radius = sizes[size_t(kind)] * scale;
        things.push_back({kind, radius, freePlace(radius)});
    }
}

Vec2 Hill::freePlace(float radius) const {
    Vec2 best{0};
    float most = -100;
    for (int i = 0; i < placesTried; i++) {
        const Vec2 place = randomIn({low + radius / 2, high - radius / 2});
        float room = 100;
        for (const Buried& other : things)
            room = std::min(room, glm::distance(place, other.place) - other.radius - radius);
        if (room > most) best = place, most = room;
    }
    return best;
}

// ---- Who tries it

int Hill::scoreOf(bool aims, int seconds, const Swing& swing) const {
    std::vector<Buried> left = things;
    int at = steps / 2, score = 0;  // of the swing: there and back again
    const float stepTime = step / swing.angleSpeed;
    const auto angleAt = [](int at) {
        return Swing::least + step * float(at <= steps ? at : 2 * steps - at);
    };
    for (float time = float(seconds); !std::ranges::all_of(left, &Buried::isStone);) {
        int wait = int(randomFloat(hesitation / 2, hesitation) / stepTime);
        if (aims) {
            float most = 0;
            for (int i = 1; i <= 2 * steps; i++) {
                const Vec2 way = Swing::direction(angleAt((at + i) % (2 * steps)));
                const int met = firstMet(left, swing.wheel, way);
                if (met < 0) continue;
                const float gain = float(left[size_t(met)].fraction()) /
                                   (float(i) * stepTime + shotTime(left, met, way, swing));
                if (gain > most) most = gain, wait = i;
            }
            wait = std::max(wait + int(std::round(randomFloat(-tremble, tremble) / stepTime)), 0);
        }
        at = (at + wait) % (2 * steps);
        const Vec2 way = Swing::direction(angleAt(at));
        const int met = firstMet(left, swing.wheel, way);
        time -= float(wait) * stepTime + shotTime(left, met, way, swing);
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
    return out / swing.moveSpeed * (met < 0 ? 2 : 1 + 1 / Swing::loaded);
}

}  // namespace action::gold_miner
