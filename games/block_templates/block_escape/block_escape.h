#pragma once
// Block escape: the child slides cars along their lanes until the red one can leave.
// The manager gives a star for the shortest solution and coins for every few new levels, and sells hints.
#include "games/block_templates/block_escape/game_area.h"
#include "games/block_templates/block_kit/pack_game_manager.h"
#include "games/block_templates/block_kit/screens.h"

namespace block_templates::block_escape {

class BlockEscapeGameManager : public PackGameManagerOf<BlockEscapeLevelData, BlockEscapeLevelSaveData> {
public:
    int hintCoinCost = 50;
    int numLevelsForReward = 10, numCoinsRewarded = 100;
    int NumLevelsCompleted = 0;  // for the first time, since the last reward

    static Ref<BlockEscapeGameManager> Instance();

    bool TryUseHint();
    bool HasEarnedStar(const PackLevel& level) const override { return starsEarned.contains(level.Id()); }
    int StarAmount() const override;

    Json Save() const override;
    void created() override;
    FIELDS_OF(PackGameManager, hintCoinCost, numLevelsForReward, numCoinsRewarded)

private:
    void LoadSaveData(bool exists, const Json& saveData) override;
    void OnActiveLevelCompleted();

    std::set<std::string> starsEarned;  // ids of levels
};

// Stands between the manager and the board.
class BlockEscapeGameScreen : public BlockPuzzleScreen {
public:
    Ref<BlockEscapeGameArea> gameArea;
    Ref<Text> hintCostText;

    void Initialize() override;
    void OnHintClicked();
    FIELDS_OF(BlockPuzzleScreen, gameArea, hintCostText, OnHintClicked)

private:
    void SetupGameArea();
};

}  // namespace block_templates::block_escape
