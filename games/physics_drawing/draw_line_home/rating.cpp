/*
 * Turns playing time into stars and keeps the results in LocalPrefs. Each tick of the timer adds
 * to the time, shows it and hands it to the progress, which reckons the stars anew. Time taken off
 * by a boost can therefore bring a star back at the next tick.
 */
#include "games/physics_drawing/draw_line_home/rating.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/toss.h"

namespace physics_drawing::draw_line_home {
namespace {
constexpr float sleepTime = 0.01f;  // between two ticks
constexpr Toss falling{.velocity = {-260, 420}, .spin = 360, .gravity = 1600};
}  // namespace

// ---- Stars

void DLGHProgress::SetProgress(float currentTime) {
    const float period = float(starsTimePeriod);
    // With a period of 20, three stars last through 20 seconds, two through 40 and one through 80.
    starsCount = currentTime <= period       ? 3
                 : currentTime <= 2 * period ? 2
                 : currentTime <= 4 * period ? 1
                                             : 0;
    for (int i = 0; i < int(levelStars.size()); i++)
        levelStars[size_t(i)]->picture = i < starsCount ? starOn : starOff;
    // Star 0 is the rightmost: two stars left drop image 2, one left drops image 1.
    if (starsCount < 3) DropStar(2 - starsCount);
    // Sent at every call while no star is left, so listeners must bear repeats until the timer
    // stops.
    if (starsCount == 0) onFinishCallBack();
}

void DLGHProgress::DropStar(int star) {
    // A star won back by a clock and lost again does not fall twice.
    if (std::exchange(dropedStar.at(size_t(star)), true)) return;
    playOnce(dropStarSFX);
    const Ref<Image> fallen = copy(levelStars[size_t(2 - star)]->object(), droppedStarParent)->get<Image>();
    // The original has already been turned off, so the copy must be lit again.
    fallen->picture = starOn;
    fallen->object().setPosition(levelStars[size_t(2 - star)]->object().position());
    toss(*fallen, falling).thenDestroy();
}

// ---- The clock

void DLGHTimer::Run() {
    // Without this a second Run would leave two tickers counting.
    Stop();
    timeCounter = 0;
    UiText->text = "00";
    ticking = every(0, sleepTime, [this] {
        if (isPaused) return;
        timeCounter += sleepTime;
        const int timeInSeconds = int(timeCounter);
        UiText->text = (timeInSeconds < 10 ? "0" : "") + toText(timeInSeconds);
        progress->SetProgress(timeCounter);
    });
}

// ---- Stored progress

std::string DLGHDataManager::key(int levelID, const char* what) const {
    return formatText("{0}-Level-{1}-{2}", prefix, levelID, what);
}

bool DLGHDataManager::IsLevelLocked(int levelID) const {
    // Level 1 is open whatever is stored; the others are locked until something other than 1 is
    // stored.
    return levelID > 1 && LocalPrefs::GetInt(key(levelID, "IsLocked"), 1) == 1;
}
int DLGHDataManager::GetLevelStars(int levelID) const {
    const int stars = LocalPrefs::GetInt(key(levelID, "Stars"));
    return stars >= 1 && stars <= 3 ? stars : 0;
}
void DLGHDataManager::SaveLevelLockedStatus(int levelID, bool isLocked) const {
    LocalPrefs::SetInt(key(levelID, "IsLocked"), isLocked);
}
void DLGHDataManager::SaveLevelStars(int levelID, int stars) const {
    LocalPrefs::SetInt(key(levelID, "Stars"), stars);
}

}  // namespace physics_drawing::draw_line_home
