/*
 * Keeps the record of a block puzzle in play. Each placement or removal is written to the active
 * board, and the one that leaves no shape without a cell completes the level, pays a gift that is
 * due, shows the result and then tells the listeners. Hints are recorded on that same board, so
 * they are saved along with the placements. The calls that change the board from outside first
 * make sure that level data is there, and only log an error if it is not.
 */
#include "games/block_templates/block_placement/block_placement.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/draw/frame.h"
#include "games/block_templates/block_kit/currency.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/events.h"
#include "games/block_templates/block_placement/game_screen.h"
#include "games/kit/holds.h"

namespace block_templates::block_placement {

Ref<BlockPuzzleGameManager> BlockPuzzleGameManager::Instance() {
    return dynamic_cast<BlockPuzzleGameManager*>(PackGameManager::Instance().get());
}

void BlockPuzzleGameManager::SetShapePlaced(const Shape& shape, std::optional<Cell> cell) {
    if (!IsLevelDataAvailable()) return logError("[GameManager] SetShapePlaced | Level data is null");
    activeBoard().placedCellPositions.at(shape.index) = cell;
    // Only putting a shape down can finish a level, so taking one back skips the check.
    if (cell && CheckActiveLevelCompleted()) ActiveLevelComplete();
}

bool BlockPuzzleGameManager::CheckActiveLevelCompleted() const {
    return std::ranges::all_of(activeBoard().placedCellPositions,
                               [](auto& cell) { return cell.has_value(); });
}

void BlockPuzzleGameManager::ActiveLevelComplete() {
    LevelResult result = completeActiveLevel(numLevelsForGift);
    // The amount is filled in even when no gift was awarded; giftAwarded alone decides whether
    // coins are paid.
    result.giftAmount = numCoinsPerGift;
    if (result.giftAwarded) BlockPuzzleCurrencyManager::Instance()->Give(edition().coins, numCoinsPerGift);
    showLevelComplete(result);
    gameEvents().ActiveLevelCompleted.SendEvent(0);
}

void BlockPuzzleGameManager::ResetActiveLevel() {
    if (!IsLevelDataAvailable()) return logError("[GameManager] ResetActiveLevel | Level data is null");
    for (std::optional<Cell>& cell : activeBoard().placedCellPositions) cell.reset();
}

std::optional<int> BlockPuzzleGameManager::TryUseHint() {
    if (!IsLevelDataAvailable()) {
        logError("[GameManager] TryUseHint | Level data is null");
        return {};
    }
    BlockPuzzleLevelSaveData& board = activeBoard();
    std::vector<int> candidates;
    // A shape that lies on a wrong cell still counts as a candidate, since it is compared with its
    // own anchor and not merely with being placed. One that was hinted before is left out, so no
    // hint is sold twice.
    for (const Shape& shape : activeLevel().Shapes())
        if (board.placedCellPositions[shape.index] != shape.Anchor() &&
            !holds(board.hintsPlaced, shape.index))
            candidates.push_back(shape.index);
    if (candidates.empty()) return {};
    // Reached only when there is something to show, so a press without candidates costs nothing.
    // With free hints the purse is not touched at all.
    if (!freeHints && !BlockPuzzleCurrencyManager::Instance()->TrySpend(edition().coins, hintCoinCost))
        return {};
    return board.hintsPlaced.emplace_back(pick(candidates));
}

void BlockPuzzleGameManager::OnLevelCompletePopupClosed(bool cancelled, const std::any& data) {
    if (actionIn(data) == "reset_game") findOne<BlockPuzzleGameScreen>()->OnResetClicked();
    else PackGameManager::OnLevelCompletePopupClosed(cancelled, data);
}

void BlockPuzzleGameManager::frame() {
    if (input.key(Key::s).down && windowOpen()) takeScreenshot();
}

Routine BlockPuzzleGameManager::takeScreenshot() {
    // Waits until the frame is finished, so that the picture holds all that was drawn in it.
    co_await frameEnd();
    saveFrame(formatText("{0}/{1}.png", dataFolder(), utcNow()));
}

// ---- Saving

Json BlockPuzzleGameManager::Save() const {
    Json saved;
    saveUnlockedPacks(saved);
    saveLastCompleted(saved);
    saveBoards(saved);
    return saved;
}

}  // namespace block_templates::block_placement
