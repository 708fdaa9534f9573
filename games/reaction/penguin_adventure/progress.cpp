/*
 * Keeps scores, stars and the highest level in LocalPrefs under keys built from the world being
 * played. That world has to be set first, by readScene or by the menu, or the values of another
 * world are read or overwritten.
 */
#include "games/reaction/penguin_adventure/progress.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/base/text.h"

namespace reaction::penguin_adventure {
namespace {
constexpr size_t beforeLevel = 3;  // signs of a scene's name, "W1-"
using Now = PA_GlobalValue;

// Level 3 of world 2 gives "World23stars".
std::string levelKey(int level, const char* what) {
    return formatText("World{0}{1}{2}", Now::worldPlaying, level, what);
}
std::string highestKey() { return formatText("World{0}HighestLevel", Now::worldPlaying); }
}  // namespace

std::string sceneOf(int world, int level) { return formatText("W{0}-{1}", world, level); }

// "W2-3" gives world 2 and level 3; a number that can't be parsed becomes 1. The world is a single
// digit, and a name under three characters makes substr throw.
void readScene(const std::string& name) {
    Now::worldPlaying = parseInt(name.substr(1, 1)).value_or(1);
    Now::levelPlaying = parseInt(name.substr(beforeLevel)).value_or(1);
}

int bestScore(int level) { return LocalPrefs::GetInt(levelKey(level, "best")); }
// Overwrites without comparing, so the caller decides whether the score is better.
void setBestScore(int score) { LocalPrefs::SetInt(levelKey(Now::levelPlaying, "best"), score); }
int bestStars(int level) { return LocalPrefs::GetInt(levelKey(level, "stars")); }
void setBestStars(int stars) { LocalPrefs::SetInt(levelKey(Now::levelPlaying, "stars"), stars); }
int highestLevel() { return LocalPrefs::GetInt(highestKey(), 1); }
void setHighestLevel(int level) { LocalPrefs::SetInt(highestKey(), level); }

}  // namespace reaction::penguin_adventure
