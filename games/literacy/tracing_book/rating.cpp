/*
 * Turns the time spent on a shape into stars. The timer's ticks drive SetProgress, which keeps
 * starsNumber, and the win dialog later reads that number to show the stars one by one.
 */
#include "games/literacy/tracing_book/rating.h"

namespace literacy::tracing_book {
namespace {
constexpr float sleepTime = 0.01f;  // between two ticks
constexpr Color barColors[] = {Color::red, {1, 0.92156863f, 0.015686275f, 1}, Color::green};
constexpr float starGap = 0.3f;  // seconds
}  // namespace

void ETB_Progress::SetProgress(float seconds) {
    if (!shape) return;
    starsNumber = seconds <= shape->threeStarsTimePeriod ? 3 : seconds <= shape->twoStarsTimePeriod ? 2 : 1;
    // The bar is empty one second after the time for two stars: with 20 seconds allowed, 10 leave
    // 1 - 10/21, about 0.52.
    progressImage->amount = std::max(0.0f, 1 - seconds / float(shape->twoStarsTimePeriod + 1));
    progressImage->color = barColors[starsNumber - 1];
    for (int i = 0; i < int(levelStars.size()); i++)
        levelStars[i]->picture = i < starsNumber ? starOn : starOff;
}

void ETB_Timer::Reset() {
    Stop();
    ticks = 0;
    ticking = every(0, sleepTime, [this] {
        // Multiplied from whole ticks, so that rounding errors don't add up.
        const float timeCounter = float(++ticks) * sleepTime;
        timeInSeconds = int(timeCounter);
        uiText->text = toText(timeInSeconds);
        progress->SetProgress(timeCounter);
    });
}

void ETB_WinDialog::Show() {
    Hide();
    showStars();
}

void ETB_WinDialog::Hide() {
    // Ends a showing still under way, which would otherwise go on turning stars on.
    stopRoutines();
    for (auto& star : objectsStar) star->setOn(false);
}

Routine ETB_WinDialog::showStars() {
    // The number is read anew in each round, so the clock should have stopped by now. objectsStar
    // needs at least that many entries.
    for (int i = 0; i < eTB_Progress->starsNumber; i++) {
        co_await seconds(starGap);
        if (effectsAudioSource) effectsAudioSource->playOnce(starSoundEffect);
        objectsStar[i]->setOn(true);
    }
}

}  // namespace literacy::tracing_book
