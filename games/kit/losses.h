#pragma once
// Tells when a child is stuck at a level, so that the game can show how it is won.
//
//     static inline Losses losses;     // outlasts a restart
//     losses.add(level, won);          // at each end
//     if (losses.stuckAt(level)) …

class Losses {
public:
    void add(int level, bool won) {
        count = won ? 0 : level == last ? count + 1 : 1;
        last = level;
    }
    bool stuckAt(int level) const { return level == last && count >= 2; }

private:
    int last = 0, count = 0;  // in a row
};
