#include "games/puzzle/hole_rolling/displays.h"

#include "games/kit/interval.h"
#include "games/puzzle/hole_rolling/progress.h"

namespace puzzle::hole_rolling {
namespace {
constexpr float countEvery = 0.2f;  // seconds
constexpr float pulseSpeed = 0.06f, pulseHeight = 0.1f;
}  // namespace

void FindHoleTimerCountDown::frame() {
    float& left = FindHoleVars::levelTimer;
    left = std::max(left - frameTime(), 0.0f);
    timerText->text = formatText("{0:F0}", left);
    timerImage->amount = partOf(0, FindHoleVars::gauge, left);
    if (left > 0) return;
    setOn(false);
    onTimeUp();
}

void FindHoleScoreCounting::frame() {
    if (intervalOver(timer, countEvery)) {
        scoreText->text = toText(++score);
        for (size_t i = 0; i < stars.size(); i++) {
            if (float(score) != FindHoleVars::starsFrom[i]) continue;
            stars[i]->color = Color::white;
            scaleTo(stars[i]->object(), 1, 0.3f).from(0.0f).ease(Ease::OutBack, 2.2f);
            starFrames[i]->setOn(true);
            playOnce(starSound, 1, 1 + 0.12f * float(i));
        }
    }
    if (float(score) >= FindHoleVars::levelTimer) setOn(false);
}

void FindHoleTittleAnimation::frame() {
    time += frameTime();
    object().setLocalScale(1 + pingPong(time * pulseSpeed, pulseHeight));
}

}  // namespace puzzle::hole_rolling
