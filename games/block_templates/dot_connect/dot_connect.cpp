/*
 * Runs the game around a level: it hands the level and its saved board to the grid, and settles
 * what a solved level earns. The grid reports back through an event, not by a call to the manager.
 * Whether a level is completed and whether it has its star are both read from packLevelStatuses,
 * while starAmount is a total kept beside it. Saving and loading must agree on the keys and on the
 * text form of the statuses.
 */
#include "games/block_templates/dot_connect/dot_connect.h"

#include "core/tools/utility_tool.h"
#include "engine/base/text.h"
#include "games/block_templates/block_kit/events.h"
#include "games/block_templates/block_kit/sounds.h"

namespace block_templates::dot_connect {
namespace {
constexpr int64_t largestAmount = 1'000'000;  // that a save file is believed

// The clamp works on 64 bits, before the cast: 4294967297 becomes 1000000, where a bare cast would
// give 1. Negative amounts become 0.
int amountIn(const Json& value) { return int(std::clamp<int64_t>(value.asInt(), 0, largestAmount)); }

Json packValue(const std::string& packId, std::string_view key, Json value) {
    Json entry;
    entry.set("pack_id", packId);
    entry.set(key, std::move(value));
    return entry;
}
}  // namespace

void LinePuzzleGame_GameManager::created() {
    PackGameManager::created();
    gameEvents().LevelStarted.RegisterEventHandler(*this, [this] { showLevel(); });
    gameEvents().ActiveLevelCompleted.RegisterEventHandler(
        *this, [this](int moves) { OnActiveLevelCompleted(moves); });
    // Makes the pool that SetupLevel() takes its cells from, so it must come before the first
    // level is shown.
    gameGrid->Initialize();
    if (startingStars >= 1) starAmount = startingStars;

    // After the first damaged file the scene opens anew. Otherwise it goes on as for a new player.
    BlockPuzzleSaveManager& saves = *BlockPuzzleSaveManager::Instance();
    // LoadCount is static and so outlives the scene, which keeps a file that stays damaged from
    // reloading it for ever. Writing stops only if the new scene does load, since otherwise this
    // game goes on and must still save.
    if (saves.foundDamage() && LoadCount++ == 0 && UtilityTool::ScenesUtility::LoadLocalScene(false))
        saves.writeNoMore();
}

void LinePuzzleGame_GameManager::showLevel() {
    gameGrid->SetupLevel(activeLevel(), activeBoard());
    showHints();
    const int next = activeLevel().LevelIndex + 1;
    // The count is tested first, so that the last level does not look up one past the end.
    nextLevelButton->usable =
        next < ActivePackInfo->levelCount() && !IsLevelLocked(*ActivePackInfo->LevelDatas()[next]);
    lastLevelButton->usable = activeLevel().LevelIndex > 0;
}

// ---- Hints and stars

void LinePuzzleGame_GameManager::showHints() {
    hintAmountText->text = HintAmount < 1 ? "+" : toText(HintAmount);
}

// A finger on the board or a solved level refuses the hint before it is paid for. Free hints count
// down too, and stop at 0.
void LinePuzzleGame_GameManager::ShowHint() {
    if (HintAmount < 1 && !freeHints) return playSound("hint-used");
    if (!gameGrid->takesButtons()) return;
    HintAmount = std::max(HintAmount - 1, 0);
    showHints();
    gameGrid->ShowHint();
}

void LinePuzzleGame_GameManager::GiveHints(int amount) {
    HintAmount += amount;
    showHints();
}

// No value means not completed, and withoutStar means completed with too many moves. The lookup
// adds no entry, which would matter as any entry counts as completed.
std::optional<int> LinePuzzleGame_GameManager::statusOf(const PackLevel& level) const {
    const std::map<int, int>* statuses = packLevelStatuses.find(level.PackId);
    if (!statuses || !statuses->contains(level.LevelIndex)) return {};
    return statuses->at(level.LevelIndex);
}

void LinePuzzleGame_GameManager::OnActiveLevelCompleted(int moves) {
    LevelResult result = completeActiveLevel(numLevelsForGift);
    result.moves = moves;
    result.par = activeLevel().lineCount();
    result.perfect = moves <= result.par;
    // Must be read before the status below is overwritten. With 5 lines, 5 moves are perfect and 6
    // are not, but a star once earned stays and is not counted again.
    result.hadStar = HasEarnedStar(activeLevel());
    packLevelStatuses[activeLevel().PackId][activeLevel().LevelIndex] =
        result.perfect || result.hadStar ? withStar : withoutStar;
    if (result.perfect && !result.hadStar) {
        starAmount++;
        gameEvents().StarsIncreased.SendEvent();
    }
    if (result.giftAwarded) GiveHints(1);
    showLevelComplete(result);
}

// ---- Saving

Json LinePuzzleGame_GameManager::Save() const {
    std::vector<Json> stars, statuses;
    for (const auto& [packId, count] : packNumStarsEarned)
        stars.push_back(packValue(packId, "num_stars_earned", count));
    for (const auto& [packId, levels] : packLevelStatuses) {
        // Levels 0 without and 2 with a star give "0_0_2_1", the index before its status.
        std::string text;
        for (auto [index, status] : levels)
            text += formatText(text.empty() ? "{0}_{1}" : "_{0}_{1}", index, status);
        statuses.push_back(packValue(packId, "level_statuses", text));
    }
    Json saved;
    saved.set("num_stars_earned", jsonList(stars));
    saveLastCompleted(saved);
    saved.set("level_statuses", jsonList(statuses));
    saveBoards(saved);
    saved.set("star_amount", starAmount);
    saved.set("hint_amount", HintAmount);
    return saved;
}

void LinePuzzleGame_GameManager::LoadSaveData(bool exists, const Json& saveData) {
    loadProgress(saveData);
    for (const Json& entry : saveData["num_stars_earned"].items())
        packNumStarsEarned[entry["pack_id"].asText()] = amountIn(entry["num_stars_earned"]);
    for (const Json& entry : saveData["level_statuses"].items()) loadStatuses(entry);
    starAmount = amountIn(saveData["star_amount"]);
    // A saved 0 must stay 0, so only a missing save brings the starting hints.
    HintAmount = exists ? amountIn(saveData["hint_amount"]) : startingHints;
}

void LinePuzzleGame_GameManager::loadStatuses(const Json& entry) {
    const std::vector<std::string> numbers = split(entry["level_statuses"].asText(), "_");
    // Takes the numbers in pairs and passes over a single one left at the end. A pair that cannot
    // be read is logged and the next still counts. If a level comes twice, emplace() keeps the
    // first.
    for (size_t at = 0; at + 1 < numbers.size(); at += 2) {
        const std::optional<int> index = parseInt(numbers[at]), status = parseInt(numbers[at + 1]);
        if (index && status) packLevelStatuses[entry["pack_id"].asText()].emplace(*index, *status);
        else
            logError("[GameManager] Left out of the saved progress: the status {0}_{1}", numbers[at],
                     numbers[at + 1]);
    }
}

}  // namespace block_templates::dot_connect
