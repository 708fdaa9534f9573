/*
 * Runs the rewards, hints and saving of the sliding puzzle and links its screen to the board. When
 * the board is solved, the screen sends ActiveLevelCompleted; the manager answers by working out
 * star and gift and then shows the result. Stars are kept twice: as a currency that gives the
 * total, and as a set of level ids that stops a level from paying again. A hint is paid for in the
 * manager, after which the screen resets the board.
 */
#include "games/block_templates/block_escape/block_escape.h"

#include "games/block_templates/block_kit/currency.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/events.h"
#include "games/block_templates/block_kit/sounds.h"

namespace block_templates::block_escape {
namespace {
constexpr const char* stars = "BlockEscapestars";
constexpr int64_t mostLevelsCounted = 1'000'000;  // that a save file is believed

BlockPuzzleCurrencyManager& currency() { return *BlockPuzzleCurrencyManager::Instance(); }
BlockEscapeGameManager& manager() { return *BlockEscapeGameManager::Instance(); }
}  // namespace

Ref<BlockEscapeGameManager> BlockEscapeGameManager::Instance() {
    // Null when the current pack manager is not of this game.
    return dynamic_cast<BlockEscapeGameManager*>(PackGameManager::Instance().get());
}

void BlockEscapeGameManager::created() {
    PackGameManager::created();
    gameEvents().ActiveLevelCompleted.RegisterEventHandler(*this, [this](int) { OnActiveLevelCompleted(); });
}

int BlockEscapeGameManager::StarAmount() const { return currency().GetAmount(stars); }

// Payment is the last test, so a refused hint costs nothing. Each board sells one hint, since
// hintUsed then stays set.
bool BlockEscapeGameManager::TryUseHint() {
    if (!IsLevelDataAvailable() || activeBoard().hintUsed) return false;
    if (activeLevel().par() == 0 || activeBoard().isSolved(activeLevel())) return false;  // nothing to show
    if (!freeHints && !currency().TrySpend(edition().coins, hintCoinCost)) {
        BlockPuzzlePopupManager::Instance()->Show("not_enough_coins");
        return false;
    }
    activeBoard().hintUsed = true;
    return true;
}

void BlockEscapeGameManager::OnActiveLevelCompleted() {
    LevelResult result = completeActiveLevel(numLevelsForReward);
    result.moves = activeBoard().movesMade;
    result.par = activeLevel().par();
    result.perfect = result.moves <= result.par;
    // Has to be read before the insert below, or a first star would look like an old one.
    result.hadStar = HasEarnedStar(activeLevel());
    // insert() reports true only for a new id. With par 2, a run of 3 moves gives nothing, a run
    // of 2 gives the star, and another run of 2 gives no second one.
    if (result.perfect && starsEarned.insert(activeLevel().Id()).second) currency().Give(stars, 1);

    // Here the way to the reward runs through all packs.
    result.completedBefore = NumLevelsCompleted;
    // A replay does not count. With 9 counted, a new level makes completedBefore 9 and levelNumber
    // 10, the gift is paid and the count returns to 0. levelNumber is set before that reset so
    // that the popup can show the 10.
    if (result.firstTime) NumLevelsCompleted++;
    result.levelNumber = NumLevelsCompleted;
    result.giftAmount = numCoinsRewarded;
    result.giftAwarded = NumLevelsCompleted >= numLevelsForReward;
    if (result.giftAwarded) {
        NumLevelsCompleted = 0;
        currency().Give(edition().coins, numCoinsRewarded);
    }
    showLevelComplete(result);
}

// ---- Saving

Json BlockEscapeGameManager::Save() const {
    // The keys for stars and the level count must match those read in LoadSaveData().
    Json saved;
    saveUnlockedPacks(saved);
    saved.set("stars_earned", jsonList(starsEarned));
    saveLastCompleted(saved);
    saveBoards(saved);
    saved.set("num_levels_completed", NumLevelsCompleted);
    return saved;
}

void BlockEscapeGameManager::LoadSaveData(bool, const Json& saveData) {
    loadProgress(saveData);
    for (const Json& id : saveData["stars_earned"].items()) starsEarned.insert(id.asText());
    // Clamped while still 64 bits wide, so a huge number cannot overflow the int and a negative
    // one becomes 0.
    NumLevelsCompleted =
        int(std::clamp<int64_t>(saveData["num_levels_completed"].asInt(), 0, mostLevelsCounted));
}

// ---- The screen

void BlockEscapeGameScreen::Initialize() {
    hintCostText->text = toText(manager().hintCoinCost);
    gameArea->Initialize();
    gameArea->OnLevelCompleted.add(
        *this, [] { gameEvents().ActiveLevelCompleted.SendEvent(manager().activeBoard().movesMade); });
    gameEvents().LevelStarted.RegisterEventHandler(*this, [this] { SetupGameArea(); });
}

void BlockEscapeGameScreen::SetupGameArea() {
    if (manager().IsLevelDataAvailable())
        gameArea->SetupLevel(manager().activeLevel(), manager().activeBoard());
}

void BlockEscapeGameScreen::OnHintClicked() {
    if (!manager().TryUseHint()) return;
    // The hint starts from the first move of the solution, so the board goes back to its start.
    // This comes after TryUseHint(), so a refused hint leaves the child's moves alone.
    gameArea->ResetActiveGame();
    playSound("hint-used");
}

}  // namespace block_templates::block_escape
