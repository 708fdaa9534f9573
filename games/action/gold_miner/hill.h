#pragma once
// What lies in a hill. It is dealt by chance, and dealt again where nobody could win it.
#include <array>
#include <vector>

#include "engine/base/json.h"
#include "engine/base/math.h"

namespace action::gold_miner {

struct Level {
    int GameTimes = 60, TargetFraction = 200;  // seconds, points
    RECORD(GameTimes, TargetFraction)
};

struct Kind {
    const char* name;
    int fraction;
};
// Each is as likely as the others, and the stones stand here twice.
inline constexpr Kind kinds[] = {{"coin1", 100},   {"coin2", 200},  {"coin3", 300},  {"gold1", 60},
                                 {"gold2", 80},    {"gold3", 100},  {"stone1", -60}, {"stone2", -80},
                                 {"stone3", -100}, {"stone1", -60}, {"stone2", -80}, {"stone3", -100},
                                 {"tong1", 10},    {"tong2", 30},   {"tong3", 50},   {"potion", 1000}};

struct Buried {
    int kind = 0;
    float radius = 0;
    Vec2 place{0};
    int fraction() const { return kinds[kind].fraction; }
    bool isStone() const { return fraction() < 0; }
};

// How the claw swings below its wheel: in degrees from the right, downwards.
struct Swing {
    static constexpr float least = 10, most = 170, loaded = 0.85f;  // of its speed, with a catch
    static constexpr float reach = 0.3f;                            // of the claw itself, to each side
    Vec2 wheel{0};
    float rope = 1, angleSpeed = 45, moveSpeed = 4;

    static Vec2 direction(float angle);
};

// What a shot in this direction meets first; -1: nothing.
template <class Thing>
int firstMet(const std::vector<Thing>& things, Vec2 wheel, Vec2 direction) {
    int first = -1;
    float nearest = 100;
    for (size_t i = 0; i < things.size(); i++) {
        const Vec2 to = things[i].place - wheel;
        const float along = glm::dot(to, direction),
                    aside = std::abs(to.x * direction.y - to.y * direction.x);
        if (aside < things[i].radius + Swing::reach && along > 0 && along < nearest)
            first = int(i), nearest = along;
    }
    return first;
}

class Hill {
public:
    Vec2 low{0}, high{0};      // its corners
    std::vector<float> sizes;  // the radius of each kind
    std::vector<Buried> things;

    void deal(const Level& rules, const Swing& swing);

    // What a child brings home who aims at what is worth most.
    int scoreOf(int seconds, const Swing& swing) const;

private:
    void strew(int target);
    float shotTime(const std::vector<Buried>& left, int met, Vec2 direction, const Swing& swing) const;
};

}  // namespace action::gold_miner
