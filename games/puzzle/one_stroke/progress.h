#pragma once
// The packages of levels, and how far the child has come in them. Both count from 1.
#include <array>
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace puzzle::one_stroke {

struct OneLine_LevelData {
    static constexpr int worlds = 12, totalLevelsPerWorld = 50, totalLevel = worlds * totalLevelsPerWorld;
    static constexpr int prvLevelToCrossToUnLock = 30;
    static constexpr std::array<const char*, worlds> worldNames = {
        "初出茅庐", "略知一二", "粗通皮毛", "小有成就", "登堂入室", "驾轻就熟",
        "青出于蓝", "融会贯通", "炉火纯青", "出类拔萃", "技冠群雄", "出神入化"};
    static constexpr std::array<int, worlds> hintGainForWorld = {3, 5, 7, 19, 21, 25, 25, 25, 25, 25, 25, 25};
    static constexpr std::array hintLevel = {16, 28, 36, 42};  // the same in every package

    static inline int worldSelected = 1, levelSelected = 1;  // from one scene to the next

    static bool isLevelIsHintLevel(int level);
};

// Read from its file when it is made, and written at every change.
class OneLine_PlayerData {
public:
    OneLine_PlayerData() { LoadData(); }
    static std::string path();

    int NumberOfHints() const { return hints; }
    int LevelCrossedForOneWorld(int world) const { return int(TotalLevelCrossed[world - 1].size()); }
    bool IsLevelCrossed(int world, int level) const;
    int GetLargestLevel(int world) const;  // at least 1
    int GetTotalLevelCrossed() const;

    bool looksOpen(int world) const;  // one level sooner than it opens
    bool opens(int world) const;
    bool isOpen(int world, int level) const;

    void SetLevelCrossed(int world, int level);  // the first time, a hint level gives its hints
    void UnLockedLevelForWorld(int world);
    void useHint();

private:
    void LoadData();
    void SaveData() const;

    std::array<std::vector<int>, OneLine_LevelData::worlds> TotalLevelCrossed;  // in the order of crossing
    std::array<int, OneLine_LevelData::worlds> LEVELUNLOCKED{};
    int hints = 0;
};

}  // namespace puzzle::one_stroke
