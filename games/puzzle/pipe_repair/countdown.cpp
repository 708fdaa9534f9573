#include "games/puzzle/pipe_repair/countdown.h"

#include "games/kit/toss.h"

namespace puzzle::pipe_repair {
namespace {
constexpr int periodsInLevel = 4;
constexpr float periodsOfStar[] = {1.2f, 2, periodsInLevel};  // each star stays so long
constexpr Toss starFall{.velocity = {86, 860}, .spin = 360, .gravity = 1060, .seconds = 5};
}  // namespace

void RepairExpertProgress::SetProgress(float seconds, int starsTimePeriod) {
    const float periods = seconds / float(starsTimePeriod);
    fill->value = std::max(1 - periods / periodsInLevel, 0.0f);
    while (starsCount > 0 && periods > periodsOfStar[3 - starsCount]) {
        DropUIStar(*levelStars[3 - starsCount]);
        starsCount--;
    }
}

void RepairExpertProgress::DropUIStar(Image& star) {
    toss(*copy(Ref<Object>(star.object()), star.object().parent())->get<Image>(), starFall).thenDestroy();
    star.picture = starOff;
    playOnce(DropStarSFX);
}

void RepairExpertTimer::Reset(int starsTimePeriod) {
    period = starsTimePeriod;
    timeCounter = 0;
    Pause();
    ApplyTime();
}

void RepairExpertTimer::frame() {
    if (isPaused) return;
    timeCounter += frameTime();
    ApplyTime();
    if (progress->starsCount > 0) return;
    Pause();
    onTimeUp();
}

void RepairExpertTimer::ApplyTime() {
    uiText->text = formatText("{0:00}", periodsInLevel * period - int(timeCounter));
    progress->SetProgress(float(timeCounter), period);
}

}  // namespace puzzle::pipe_repair
