#pragma once
// What the managers of all three puzzles do: the catalogue, progress through the packs, boards left
// unfinished, and the way from one level to the next. A game adds its hints, its rewards and its save file's
// keys.
#include "engine/world/content.h"
#include "games/block_templates/block_kit/catalogue.h"
#include "games/block_templates/block_kit/popups.h"
#include "games/block_templates/block_kit/saving.h"

namespace block_templates {

// What the popup "level_complete" is shown with.
struct LevelResult {
    bool isLastLevel = false, firstTime = false;
    int completedBefore = 0;  // levels of this pack
    int levelNumber = 0;
    bool giftAwarded = false;
    int numLevelsForGift = 0;  // 0 or less: there are no gifts
    int giftAmount = 0;
    int moves = 0, par = 0;
    bool perfect = false, hadStar = false;
};

class PackGameManager : public BlockPuzzleSaveableManager<PackGameManager> {
public:
    std::vector<BlockPuzzleBundleInfo> bundleInfos;
    Data<std::vector<PackLevelFiles>> levels;
    std::vector<Picture> difficultySprites, lockDifficultySprites;  // behind a pack, by its difficulty
    bool unlockAllPacks = false, unlockAllLevels = false, freeHints = false;

    // They stay when the level is solved, until the next one starts.
    const BlockPuzzlePackInfo* ActivePackInfo = nullptr;
    PackLevel* ActiveLevelData = nullptr;
    std::shared_ptr<SavedBoard> ActiveLevelSaveData;
    bool IsLevelDataAvailable() const { return ActiveLevelData && ActiveLevelSaveData; }

    void StartLevel(const BlockPuzzlePackInfo& pack, PackLevel& level);
    void NextLevel() { startNeighbour(1); }
    void LastLevel() { startNeighbour(-1); }
    std::shared_ptr<SavedBoard> GetLevelSaveData(const PackLevel& level);  // the one left, or a fresh one

    virtual bool IsLevelCompleted(const PackLevel& level) const;
    virtual bool HasEarnedStar(const PackLevel& level) const { return false; }
    virtual int StarAmount() const { return 0; }
    bool IsLevelLocked(const PackLevel& level) const;
    bool IsPackLocked(const BlockPuzzlePackInfo& pack) const;
    bool TryUnlockPackWithCoins(const BlockPuzzlePackInfo& pack);
    int GetNumCompletedLevels(const BlockPuzzlePackInfo& pack) const;
    float GetPackProgress(const BlockPuzzlePackInfo& pack) const;
    void SetLevelComplete(const PackLevel& level);

    // "next_level", "replay", "back_to_level_list", "back_to_bundle_list" or "back_to_home".
    virtual void OnLevelCompletePopupClosed(bool cancelled, const std::any& data);

    std::string SaveId() const override { return "game"; }
    void created() override;
    FIELDS(bundleInfos, levels, difficultySprites, lockDifficultySprites, unlockAllPacks, unlockAllLevels,
           freeHints, NextLevel, LastLevel)

protected:
    virtual std::shared_ptr<PackLevel> makeLevel(const std::string& text, const std::string& packId,
                                                 int index) const = 0;
    virtual std::shared_ptr<SavedBoard> CreateLevelSaveData(const PackLevel& level) const = 0;
    virtual std::shared_ptr<SavedBoard> readLevelSaveData(const Json& saved) const = 0;  // throws at nonsense

    // Notes the active level as solved and forgets its board. Stars, moves and the gift's worth are the
    // game's to fill in before it hands the result on.
    LevelResult completeActiveLevel(int numLevelsForGift);
    void showLevelComplete(const LevelResult& result);  // with its sound

    // For Save() and LoadSaveData(): "unlocked_packs", "last_completed" and "level_save_datas".
    void saveUnlockedPacks(Json& to) const;
    void saveLastCompleted(Json& to) const;
    void saveBoards(Json& to) const;
    void loadProgress(const Json& saveData);  // a bad entry is logged and left out

private:
    void startNeighbour(int step);
    int lastCompleted(const std::string& packId) const;  // -1: none
    void loadBoard(const Json& entry);

    struct BegunLevel {
        std::string id;
        std::shared_ptr<SavedBoard> board;
    };
    std::set<std::string> unlockedPacks;
    OrderedMap<int> packLastCompletedLevel;
    std::vector<BegunLevel> levelSaveDatas;
};

// What a game derives from, with its own PackLevel and SavedBoard. A board is made from its level, or from
// what was saved of it.
template <class Level, class Board>
class PackGameManagerOf : public PackGameManager {
public:
    // Only while IsLevelDataAvailable().
    Level& activeLevel() const { return static_cast<Level&>(*ActiveLevelData); }
    Board& activeBoard() const { return static_cast<Board&>(*ActiveLevelSaveData); }

private:
    std::shared_ptr<PackLevel> makeLevel(const std::string& text, const std::string& packId,
                                         int index) const override {
        return std::make_shared<Level>(text, packId, index);
    }
    std::shared_ptr<SavedBoard> CreateLevelSaveData(const PackLevel& level) const override {
        return std::make_shared<Board>(static_cast<const Level&>(level));
    }
    std::shared_ptr<SavedBoard> readLevelSaveData(const Json& saved) const override {
        return std::make_shared<Board>(saved);
    }
};

}  // namespace block_templates
