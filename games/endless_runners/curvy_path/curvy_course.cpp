/*
 * Decides what comes next on the road: rows of three balls or single swinging ones, until score
 * reaches randomScore and a slope is due.
 */
#include "games/endless_runners/curvy_path/curvy_course.h"

#include "games/kit/uneven_shuffles.h"

namespace endless_runners::curvy_path {

namespace {
constexpr int mostBalls = 14;  // from one slope to the next
constexpr int colorCount = 3;

bool oneInThree() { return randomInt(0, 3) == 1; }
}  // namespace

Spawn Course::next() {
    if (score >= randomScore) return slope();
    score++;
    if (moveBall) return {.kind = Spawn::Kind::moveBall, .colors = {*moveBall}, .lane = pick({1, -1})};
    swapEachWithEarlier(row);  // no lane has the same colour twice
    Spawn made{.colors = row};
    if (oneInThree()) made.coin = randomInt(0, 2);
    return made;
}

Spawn Course::slope() {
    int color = randomInt(1, colorCount);
    // The draw is 1 or 2, so moving a repeat up by one stays within 3 and no slope repeats the
    // last colour.
    if (color == oldColor) color++;
    oldColor = color;
    score = 0;
    // From 0 to 14, and 0 means that another slope follows at once.
    randomScore = randomInt(0, mostBalls + 1);
    moveBall.reset();
    if (oneInThree()) moveBall = randomInt(1, colorCount + 1);
    return {.kind = Spawn::Kind::slope, .colors = {color}};
}

}  // namespace endless_runners::curvy_path
