#pragma once
// What comes in each of the six levels, and when. The controller plays it.
#include <vector>

namespace shooting::helicopter {

enum class EnemyKind { T1, T2, T3 };

struct Step {
    enum class Does {
        sendFriend,
        showGroup,  // of bonus coins
        showObstacles,
        showTowers,
        extra,   // one more enemy, which the wave doesn't count
        volley,  // so many, one after the other
        showBoss,
        wait,
        waitAsFor,  // as long as between two enemies of this kind
    };
    Does does;
    EnemyKind kind = EnemyKind::T1;
    int number = 0;
    float seconds = 0;
};

// After so many enemies of the main kind.
struct Event {
    std::vector<int> at;
    std::vector<Step> steps;
};

struct Level {
    EnemyKind main;
    int phaseLimit;  // enemies of the main kind in a wave
    float bonusPause;
    bool otherBoss;  // normalBoss2
    std::vector<Event> events;
};

constexpr int lastLevel = 6;
const Level& levelScript(int level);  // from 1

}  // namespace shooting::helicopter
