#pragma once
// Block placement: the child drags coloured shapes onto a board until no cell is empty.
// The manager notes every shape that is placed, sells hints and pays the gift.
#include "games/block_templates/block_kit/pack_game_manager.h"
#include "games/block_templates/block_placement/level_data.h"

namespace block_templates::block_placement {

class BlockPuzzleGameManager : public PackGameManagerOf<BlockPuzzleLevelData, BlockPuzzleLevelSaveData> {
public:
    int numLevelsForGift = 25;  // 0: no gifts
    int numCoinsPerGift = 50;
    int hintCoinCost = 50;

    static Ref<BlockPuzzleGameManager> Instance();

    void SetShapePlaced(const Shape& shape, std::optional<Cell> cell);  // none: back in the tray
    bool CheckActiveLevelCompleted() const;
    void ResetActiveLevel();          // the hints stay
    std::optional<int> TryUseHint();  // the shape that it is to show

    void OnLevelCompletePopupClosed(bool cancelled, const std::any& data) override;  // also "reset_game"
    Json Save() const override;
    void frame() override;
    FIELDS_OF(PackGameManager, numLevelsForGift, numCoinsPerGift, hintCoinCost)

private:
    void LoadSaveData(bool exists, const Json& saveData) override { loadProgress(saveData); }

    void ActiveLevelComplete();
    Routine takeScreenshot();
};

}  // namespace block_templates::block_placement
