#include "games/physics_drawing/help_shower/progress.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/score.h"
#include "games/physics_drawing/help_shower/level.h"

namespace physics_drawing::help_shower {
namespace {
constexpr const char* unlockKey = "HelpShowerLevelUnlock";
constexpr const char* totalKey = "HelpShowerTotalScore";
std::string levelKey(int level) { return formatText("HelpShowerLevel{}_Score", level); }
std::string chapterKey(int chapter) { return formatText("HelpShowerChapter{}_Score", chapter); }

void keepOrZero(const std::string& key) {
    if (!LocalPrefs::HasKey(key)) LocalPrefs::SetInt(key, 0);
}
}  // namespace

int Progress::levelStars(int level) { return std::clamp(LocalPrefs::GetInt(levelKey(level)), 0, 3); }
int Progress::chapterStars(int chapter) { return LocalPrefs::GetInt(chapterKey(chapter)); }
int Progress::totalStars() { return LocalPrefs::GetInt(totalKey); }
int Progress::unlocked() { return LocalPrefs::GetInt(unlockKey, 1); }

// Whoever has played a level may try the next one, won or not.
void Progress::prepare(int played) {
    for (int level = 1; level <= levelCount; level++) keepOrZero(levelKey(level));
    for (int chapter = 1; chapter <= levelCount / levelsInChapter; chapter++) keepOrZero(chapterKey(chapter));
    keepOrZero(totalKey);
    LocalPrefs::SetInt(unlockKey, std::max({unlocked(), played + 1, 1}));
}

void Progress::record(int level, int stars) {
    if (stars > 0) keepBest(unlockKey, level + 1);
    const int more = stars - levelStars(level);
    if (more <= 0) return;
    const int chapter = (level - 1) / levelsInChapter + 1;
    LocalPrefs::SetInt(totalKey, totalStars() + more);
    LocalPrefs::SetInt(chapterKey(chapter), chapterStars(chapter) + more);
    LocalPrefs::SetInt(levelKey(level), stars);
}

// The one after the last that was won.
int Progress::levelToGoOn() {
    int last = levelCount - 1;
    while (last > 0 && levelStars(last) == 0) last--;
    return last + 1;
}

}  // namespace physics_drawing::help_shower
