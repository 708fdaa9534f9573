#pragma once
// Dot connect: the child joins dots of a colour by lines, until these fill the board.
// The manager gives a star for drawing each line in one go, and a hint every few levels.
#include "games/block_templates/block_kit/pack_game_manager.h"
#include "games/block_templates/dot_connect/game_grid.h"

namespace block_templates::dot_connect {

class LinePuzzleGame_GameManager : public PackGameManagerOf<LinePuzzleGame_LevelData, LevelSaveData> {
public:
    static inline int LoadCount = 0;  // saves that could not be read since the app started

    int startingHints = 5, numLevelsForGift = 25;
    int startingStars = 0;  // for trying out: 1 or more replaces the total at every start
    Ref<LinePuzzleGame_GameGrid> gameGrid;
    Ref<Text> hintAmountText;
    Ref<Button> lastLevelButton, nextLevelButton;
    int HintAmount = 0;

    void ShowHint();
    void GiveHints(int amount);

    bool IsLevelCompleted(const PackLevel& level) const override { return statusOf(level).has_value(); }
    bool HasEarnedStar(const PackLevel& level) const override { return statusOf(level) == withStar; }
    int StarAmount() const override { return starAmount; }

    Json Save() const override;
    void created() override;
    FIELDS_OF(PackGameManager, startingHints, numLevelsForGift, startingStars, gameGrid, hintAmountText,
              lastLevelButton, nextLevelButton, ShowHint, GiveHints)

private:
    static constexpr int withoutStar = 0, withStar = 1;

    void LoadSaveData(bool exists, const Json& saveData) override;
    void loadStatuses(const Json& entry);

    std::optional<int> statusOf(const PackLevel& level) const;
    void showLevel();
    void showHints();
    void OnActiveLevelCompleted(int moves);

    int starAmount = 0;
    OrderedMap<int> packNumStarsEarned;                // only handed on from one save to the next
    OrderedMap<std::map<int, int>> packLevelStatuses;  // by pack, then by level
};

}  // namespace block_templates::dot_connect
