/*
 * Copies a template star to a random place at the top every 0.6 seconds and counts the tapped ones
 * until the time is up. The stars ask the game whether it is running, so they stand still once it
 * has ended.
 */
#include "games/samples/star_tap/star_tap.h"

namespace samples::star_tap {

namespace {
constexpr float period = 0.6f;                     // between two stars
constexpr float widest = 7, top = 6, bottom = -6;  // where stars appear and where they are gone
}  // namespace

void StarTap::begin(int) {
    round.add(every(0, period, [this] {
        if (running()) copy(star, {randomFloat(-widest, widest), top, 0});
    }));
}

void StarTap::frame() {
    if (!running()) return;
    left -= frameTime();
    showTime(left);
    if (left <= 0) end(score);
}

void StarTap::addPoint() {
    showScore(++score);
    playOnce(caught);
}

void StarTapStar::frame() {
    if (!game->running()) return;
    object().move({0, -fallSpeed * frameTime(), 0});
    object().rotate({0, 0, spin * frameTime()});
    // At the default speed of 3 the 12 units from top to bottom take 4 seconds.
    if (object().position().y < bottom) destroy(object());
}

void StarTapStar::pointerDown(const Pointer&) {
    game->addPoint();
    destroy(object());
}

}  // namespace samples::star_tap
