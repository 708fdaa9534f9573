#pragma once
// Which levels are open, and how well each was won.
#include <string>
#include <vector>

namespace action::chicken_defence {

constexpr int levelCount = 20;

// Of the nest at the end of a won level: 1 is the best, 3 the worst.
int GetCarrotState(int carrotHp);
constexpr int starsFor(int carrotState) { return 4 - carrotState; }

struct PeotectChickenPlayerManager {
    struct Level {
        bool unLocked = false;
        int mCarrotState = 0;  // not won yet
    };
    int adventrueModelNum = 0;  // wins in all
    std::vector<Level> levels;

    static inline bool initPlayerManager = false;  // begins anew, and the next win replaces what is stored

    void ReadData();
    void SaveData() const;
    void won(int level, int carrotHp);  // counted from 0
};

}  // namespace action::chicken_defence
