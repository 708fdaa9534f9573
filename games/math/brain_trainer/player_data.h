#pragma once
// Which levels are open, and their best stars. The three colour sets share all of it.
#include <string_view>

namespace math::brain_trainer {

inline constexpr int mostStars = 5;

struct LevelData {
    bool open = false;
    int points = 0;
    bool operator==(const LevelData&) const = default;
};

// Names that are no kind of task, and levels that it doesn't have, are ignored.
struct MAPlayerDataManager {
    static constexpr const char *fxKey = "fxEnable", *musicKey = "musicEnable";

    // Of the level in play.
    int currentScoreLevel = mostStars;
    int numberWrongAnswersForWholeLevel = 0;

    static bool initialized();
    static void InitPlayerData();
    static void SetLevelOpening(std::string_view gameName, int levelNumber);
    static void SetPointsPerLevel(std::string_view gameName, int levelNumber, int points);  // keeps the best
    static LevelData GetGamesData(std::string_view gameName, int levelNumber);
    static void DeleteAllPlayerData();
};

}  // namespace math::brain_trainer
