#include "games/block_templates/block_kit/pack_game_manager.h"

#include "games/block_templates/block_kit/currency.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/events.h"
#include "games/block_templates/block_kit/screens.h"
#include "games/block_templates/block_kit/sounds.h"

namespace block_templates {
namespace {
constexpr int highestLevelIndex = 1'000'000;  // that a save file is believed

void logSkipped(const Json& entry, std::string_view reason) {
    logError("[GameManager] Left out of the saved progress ({0}): {1}", reason, toJson(entry));
}
}  // namespace

void PackGameManager::created() {
    BlockPuzzleSaveableManager::created();
    for (BlockPuzzleBundleInfo& bundle : bundleInfos) {
        for (BlockPuzzlePackInfo& pack : bundle.packInfos) {
            auto files = std::ranges::find(*levels, pack.packId, &PackLevelFiles::packId);
            if (files == levels->end()) logError("[GameManager] The pack {0} has no levels", pack.packId);
            else pack.levelFiles = files->levelFiles;
            pack.makeLevel = [this, id = pack.packId](const std::string& text, int index) {
                return makeLevel(text, id, index);
            };
        }
    }
    InitSave();
}

// ---- From level to level

void PackGameManager::StartLevel(const BlockPuzzlePackInfo& pack, PackLevel& level) {
    ActiveLevelSaveData = GetLevelSaveData(level);  // first: a level that can't be read changes nothing
    ActivePackInfo = &pack;
    ActiveLevelData = &level;
    gameEvents().LevelStarted.SendEvent();
    BlockPuzzleScreenManager::Instance()->Show("game");
}

void PackGameManager::startNeighbour(int step) {
    if (!IsLevelDataAvailable()) return;
    const int index = ActiveLevelData->LevelIndex + step;
    if (index >= 0 && index < ActivePackInfo->levelCount())
        StartLevel(*ActivePackInfo, *ActivePackInfo->LevelDatas()[index]);
}

std::shared_ptr<SavedBoard> PackGameManager::GetLevelSaveData(const PackLevel& level) {
    auto begun = std::ranges::find(levelSaveDatas, level.Id(), &BegunLevel::id);
    if (begun != levelSaveDatas.end()) {
        if (begun->board->timestamp == level.Timestamp() && begun->board->fits(level)) return begun->board;
        levelSaveDatas.erase(begun);
    }
    std::shared_ptr<SavedBoard> fresh = CreateLevelSaveData(level);
    fresh->timestamp = level.Timestamp();
    levelSaveDatas.push_back({level.Id(), fresh});
    return fresh;
}

LevelResult PackGameManager::completeActiveLevel(int numLevelsForGift) {
    const PackLevel& level = *ActiveLevelData;
    const int previous = lastCompleted(level.PackId), number = level.LevelIndex + 1;
    const bool firstTime = previous < level.LevelIndex;
    SetLevelComplete(level);
    std::erase_if(levelSaveDatas, [&](const BegunLevel& begun) { return begun.id == level.Id(); });
    return {.isLastLevel = number == ActivePackInfo->levelCount(),
            .firstTime = firstTime,
            .completedBefore = previous + 1,
            .levelNumber = number,
            .giftAwarded = firstTime && numLevelsForGift > 0 && number % numLevelsForGift == 0,
            .numLevelsForGift = numLevelsForGift};
}

void PackGameManager::showLevelComplete(const LevelResult& result) {
    playSound("level-completed");
    BlockPuzzlePopupManager::Instance()->Show(
        "level_complete", result,
        [this](bool cancelled, const std::any& data) { OnLevelCompletePopupClosed(cancelled, data); });
}

void PackGameManager::OnLevelCompletePopupClosed(bool, const std::any& data) {
    const std::string action = actionIn(data);
    Ref<BlockPuzzleScreenManager> screens = BlockPuzzleScreenManager::Instance();
    if (action == "next_level") NextLevel();
    else if (action == "replay") startNeighbour(0);
    else if (action == "back_to_level_list") screens->Back();
    else if (action == "back_to_bundle_list") screens->BackTo("bundles");
    else if (action == "back_to_home") screens->BackTo(screens->homeScreenId);
}

// ---- Progress

int PackGameManager::lastCompleted(const std::string& packId) const {
    const int* index = packLastCompletedLevel.find(packId);
    return index ? *index : -1;
}

bool PackGameManager::IsLevelCompleted(const PackLevel& level) const {
    return lastCompleted(level.PackId) >= level.LevelIndex;
}

bool PackGameManager::IsLevelLocked(const PackLevel& level) const {
    return !unlockAllLevels && lastCompleted(level.PackId) + 1 < level.LevelIndex;
}

bool PackGameManager::IsPackLocked(const BlockPuzzlePackInfo& pack) const {
    if (unlockAllPacks) return false;
    if (pack.unlockType == PackUnlockType::Stars) return StarAmount() < pack.unlockAmount;
    return pack.unlockType == PackUnlockType::Coins && !unlockedPacks.contains(pack.packId);
}

bool PackGameManager::TryUnlockPackWithCoins(const BlockPuzzlePackInfo& pack) {
    if (!BlockPuzzleCurrencyManager::Instance()->TrySpend(edition().coins, pack.unlockAmount)) return false;
    unlockedPacks.insert(pack.packId);
    return true;
}

int PackGameManager::GetNumCompletedLevels(const BlockPuzzlePackInfo& pack) const {
    return std::min(lastCompleted(pack.packId) + 1, pack.levelCount());
}

float PackGameManager::GetPackProgress(const BlockPuzzlePackInfo& pack) const {
    return float(GetNumCompletedLevels(pack)) / float(std::max(pack.levelCount(), 1));
}

void PackGameManager::SetLevelComplete(const PackLevel& level) {
    if (lastCompleted(level.PackId) < level.LevelIndex)
        packLastCompletedLevel[level.PackId] = level.LevelIndex;
}

// ---- The save file

void PackGameManager::saveUnlockedPacks(Json& to) const { to.set("unlocked_packs", jsonList(unlockedPacks)); }

void PackGameManager::saveLastCompleted(Json& to) const {
    std::vector<Json> entries;
    for (const auto& [packId, index] : packLastCompletedLevel) {
        Json& entry = entries.emplace_back();
        entry.set("pack_id", packId);
        entry.set("last_completed_level", index);
    }
    to.set("last_completed", jsonList(entries));
}

void PackGameManager::saveBoards(Json& to) const {
    std::vector<Json> entries;
    for (const auto& [id, board] : levelSaveDatas) {
        Json& entry = entries.emplace_back(edition().flatBoards ? board->Save() : Json());
        entry.set("id", id);
        if (!edition().flatBoards) entry.set("data", board->Save());
    }
    to.set("level_save_datas", jsonList(entries));
}

void PackGameManager::loadProgress(const Json& saveData) {
    for (const Json& packId : saveData["unlocked_packs"].items()) unlockedPacks.insert(packId.asText());
    for (const Json& entry : saveData["last_completed"].items()) {
        const std::string& packId = entry["pack_id"].asText();
        const int64_t index = entry["last_completed_level"].asInt();
        if (packLastCompletedLevel.find(packId)) logSkipped(entry, "the pack is listed twice");
        else if (index < 0 || index > highestLevelIndex) logSkipped(entry, "no such level");
        else packLastCompletedLevel[packId] = int(index);
    }
    for (const Json& entry : saveData["level_save_datas"].items()) loadBoard(entry);
}

void PackGameManager::loadBoard(const Json& entry) {
    const std::string& id = entry["id"].asText();
    if (std::ranges::count(levelSaveDatas, id, &BegunLevel::id))
        return logSkipped(entry, "the level is listed twice");
    try {
        levelSaveDatas.push_back({id, readLevelSaveData(edition().flatBoards ? entry : entry["data"])});
    } catch (const std::exception& error) {
        logSkipped(entry, error.what());
    }
}

}  // namespace block_templates
