#pragma once
// Bundles of packs of levels. The scene lists bundles and packs; the levels' texts come from a data file.
#include "engine/base/json.h"
#include "engine/draw/picture.h"
#include "engine/world/object.h"

namespace block_templates {

// One level of a pack. Each game derives its own, which reads the text when it is first needed.
class PackLevel {
public:
    PackLevel(std::string levelFileText, std::string packId, int levelIndex)
        : LevelFileText(std::move(levelFileText)), PackId(std::move(packId)), LevelIndex(levelIndex) {}
    virtual ~PackLevel() = default;

    const std::string LevelFileText, PackId;
    const int LevelIndex;

    virtual std::string Id() const { return formatText("{0}_{1}", PackId, LevelIndex); }
    virtual std::string Timestamp() const { return {}; }  // a saved board holds while this stays the same
};

// A level that was begun and is not solved yet.
struct SavedBoard {
    virtual ~SavedBoard() = default;

    std::string timestamp;
    virtual bool fits(const PackLevel& level) const { return true; }  // else the level starts afresh
    virtual Json Save() const = 0;
};

enum class PackUnlockType { None, Coins, Stars };
enum class PackDifficultyType { Beginner, Easy, Middle, Hard, Impposible };

struct BlockPuzzlePackInfo {
    std::string packId, packName, packDescription;
    Picture namePicture, lockedNamePicture;
    PackUnlockType unlockType = PackUnlockType::None;
    int unlockAmount = 0;  // coins to pay, or stars to have
    PackDifficultyType difficultyType = PackDifficultyType::Beginner;
    RECORD(packId, packName, packDescription, namePicture, lockedNamePicture, unlockType, unlockAmount,
           difficultyType)

    // Set by the game's manager.
    std::span<const std::string> levelFiles;
    std::function<std::shared_ptr<PackLevel>(const std::string& text, int index)> makeLevel;

    int levelCount() const { return int(levelFiles.size()); }
    bool HasLevelDats() const { return !levelDatas.empty(); }
    const std::vector<std::shared_ptr<PackLevel>>& LevelDatas() const {
        for (int index = int(levelDatas.size()); index < levelCount(); index++)
            levelDatas.push_back(makeLevel(levelFiles[index], index));
        return levelDatas;
    }

private:
    mutable std::vector<std::shared_ptr<PackLevel>> levelDatas;
};

struct BlockPuzzleBundleInfo {
    std::string bundleName;
    Picture namePicture;
    Ref<Object> packListItemTemplate;
    std::vector<BlockPuzzlePackInfo> packInfos;
    RECORD(bundleName, namePicture, packListItemTemplate, packInfos)
};

// An entry of a game's levels.data.
struct PackLevelFiles {
    std::string packId;
    std::vector<std::string> levelFiles;
    RECORD(packId, levelFiles)
};

}  // namespace block_templates
