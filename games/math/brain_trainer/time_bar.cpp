/*
 * Runs the time bar of a level down and takes a star at each threshold it passes; while stopped or
 * held, it keeps its size.
 */
#include "games/math/brain_trainer/time_bar.h"

#include "games/math/brain_trainer/brain_trainer.h"

namespace math::brain_trainer {
namespace {
constexpr float starGoesBelow[mostStars] = {0.01f, 0.32f, 0.48f, 0.64f, 0.8f};  // from the last to go
}

void MATimeBar::ResetScrollBar() {
    size = 1;
    step = Level::stepTimer;
    currentStarInBar = mostStars;
    show();
}

void MATimeBar::frame() {
    MAGameManager& gameManager = *object().getAbove<MAGameManager>();
    if (!startTimer || gameManager.held()) return;
    size = std::max(size - frameTime() * step, 0.f);
    show();
    // Thresholds are used from the last entry back, so the first star goes below 0.8, some 33
    // seconds in at 0.006 a second.
    if (currentStarInBar > 0 && size < starGoesBelow[currentStarInBar - 1]) TakeOfStar(gameManager);
}

void MATimeBar::TakeOfStar(MAGameManager& gameManager) {
    currentStarInBar--;
    gameManager.RaitingStarsMinusOne();
}

void MATimeBar::show() {
    bar->value = size;
    TextTimer->text = toText(int(std::ceil(size * 100)));
}

}  // namespace math::brain_trainer
