/*
 * Reads and writes the player's progress in the local preferences. storeFinish records a finished
 * level and opens what follows; the standings are worked out from those entries whenever a menu
 * asks. Reading also writes the starting value of an entry that isn't there yet.
 */
#include "games/puzzle/ball_sliding/progress.h"

#include "core/state/local_prefs.h"
#include "games/kit/score.h"

namespace puzzle::ball_sliding {
namespace {
constexpr const char* hintsKey = "BallSlidingHints";
constexpr int hintsAtFirst = 20;

std::string packKey(const Mode& mode, int pack) { return formatText("{}_level_pack_{}", mode.key, pack); }

int storedOr(const std::string& key, int atFirst) {
    if (!LocalPrefs::HasKey(key)) LocalPrefs::SetInt(key, atFirst);
    return LocalPrefs::GetInt(key, atFirst);
}

// Stars stored under a closed entry are kept but reported as 0.
Standing standingUnder(const std::string& key, bool isFirst) {
    const bool open = storedOr(key, isFirst) == 1;
    const int stars = storedOr(key + "stars", 0);
    return {.open = open, .stars = open ? stars : 0};
}
}  // namespace

std::vector<Standing> packStandings(const Mode& mode) {
    std::vector<Standing> packs;
    int total = 0;
    for (int pack = 1; pack <= mode.maxPacks; pack++) {
        packs.push_back(standingUnder(packKey(mode, pack), pack == 1));
        packs.back().completed = storedOr(packKey(mode, pack) + "completed", 0) == 1;
        total += packs.back().stars;
    }
    keepBest(formatText("BallSliding{}Score", mode.key), total);
    return packs;
}

std::vector<Standing> levelStandings(const Mode& mode, int pack) {
    std::vector<Standing> levels;
    for (int level = 1; level <= mode.maxLevels; level++) {
        const Standing standing = standingUnder(levelName(mode, pack, level), level == 1);
        // There is no entry for a finished level: it counts as completed once the next one is
        // open. The last level has no next, so the pack's own mark stands in for it.
        if (level > 1) levels.back().completed = standing.open;
        levels.push_back(standing);
    }
    levels.back().completed = LocalPrefs::GetInt(packKey(mode, pack) + "completed") == 1;
    return levels;
}

void storeFinish(const Mode& mode, int pack, int level, int stars) {
    const std::string bestKey = levelName(mode, pack, level) + "stars",
                      sumKey = packKey(mode, pack) + "stars";
    // Only an improvement counts: 3 stars after a best of 1 add 2 to the pack's sum, while 2 after
    // 3 change nothing.
    if (const int gain = stars - LocalPrefs::GetInt(bestKey); gain > 0) {
        LocalPrefs::SetInt(bestKey, stars);
        LocalPrefs::SetInt(sumKey, LocalPrefs::GetInt(sumKey) + gain);
    }
    // Opens the next level whatever the stars.
    if (level < mode.maxLevels) return LocalPrefs::SetInt(levelName(mode, pack, level + 1), 1);
    LocalPrefs::SetInt(packKey(mode, pack) + "completed", 1);
    if (pack < mode.maxPacks) LocalPrefs::SetInt(packKey(mode, pack + 1), 1);
}

Purse hintStock() {
    storedOr(hintsKey, hintsAtFirst);
    return Purse(hintsKey, hintsAtFirst);
}

}  // namespace puzzle::ball_sliding
