#include "games/puzzle/hole_rolling/progress.h"

#include "core/state/local_prefs.h"

namespace puzzle::hole_rolling {
namespace {
std::string unlockKey(const std::string& set) { return set + "levelUnlock"; }
std::string starsKey(const std::string& set, int level) { return formatText("{0}{1}Stars", set, level); }
}  // namespace

int Progress::unlocked() const { return LocalPrefs::GetInt(unlockKey(set)); }

int Progress::stars(int level) const { return std::clamp(LocalPrefs::GetInt(starsKey(set, level)), 0, 3); }

void Progress::complete(int level, float timeLeft) const {
    LocalPrefs::SetInt(unlockKey(set), std::max(unlocked(), level + 1));
    const int won =
        int(std::ranges::count_if(FindHoleVars::starsFrom, [&](float from) { return timeLeft >= from; }));
    if (won > stars(level)) LocalPrefs::SetInt(starsKey(set, level), won);
}

}  // namespace puzzle::hole_rolling
