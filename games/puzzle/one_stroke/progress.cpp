#include "games/puzzle/one_stroke/progress.h"

#include "core/state/path_static.h"
#include "engine/base/text.h"
#include "games/kit/holds.h"

namespace puzzle::one_stroke {

namespace {
using Levels = OneLine_LevelData;

constexpr int hintsAtFirst = 12;
constexpr int openAhead = 3;      // levels beyond the largest one crossed
constexpr int formerWorlds = 10;  // in the files of older versions
constexpr int mostHints = 100000;

// The file. Its maps go by package; a package's levels are a text like "0,1,2,5".
struct PlayerDataObj {
    OrderedMap<std::string> levelcross;
    OrderedMap<int> currentLevel;
    int totalhints = 0;
    RECORD(levelcross, currentLevel, totalhints)
};

std::vector<int> levelsIn(const std::string& text) {
    const std::vector<std::string> entries = split(text, ",");
    if (entries[0] != "0") throw std::runtime_error("a list of levels begins with 0");
    std::vector<int> levels;
    for (size_t i = 1; i < entries.size(); i++) {
        const int level = parseInt(entries[i]).value_or(0);
        if (level < 1 || level > Levels::totalLevelsPerWorld || holds(levels, level))
            throw std::runtime_error("a wrong level: " + entries[i]);
        levels.push_back(level);
    }
    return levels;
}
}  // namespace

bool OneLine_LevelData::isLevelIsHintLevel(int level) { return holds(hintLevel, level); }

std::string OneLine_PlayerData::path() {
    return PathStatic::PersistentDataPath::DATAPACKET() + "/userInfo3.dat";
}

void OneLine_PlayerData::LoadData() {
    hints = hintsAtFirst;
    if (!fileExists(path())) return;
    try {
        const auto file = fromJson<PlayerDataObj>(readText(path()));
        const bool former = file.currentLevel.size() <= formerWorlds;
        for (int world = 1; world <= (former ? formerWorlds : Levels::worlds); world++) {
            const std::string* crossed = file.levelcross.find(toText(world));
            const int* flag = file.currentLevel.find(toText(world));
            if (!crossed || !flag) throw std::runtime_error("a package is missing");
            TotalLevelCrossed[world - 1] = levelsIn(*crossed);
            LEVELUNLOCKED[world - 1] = *flag;
        }
        if (!former) hints = std::clamp(file.totalhints, 0, mostHints);
    } catch (const std::exception& error) {
        keepDamagedFile(path(), error.what());
        TotalLevelCrossed = {};
        LEVELUNLOCKED = {};
    }
}

void OneLine_PlayerData::SaveData() const {
    PlayerDataObj file{.totalhints = hints};
    for (int world = 1; world <= Levels::worlds; world++) {
        std::string crossed = "0";
        for (int level : TotalLevelCrossed[world - 1]) crossed += "," + toText(level);
        file.levelcross[toText(world)] = crossed;
        file.currentLevel[toText(world)] = LEVELUNLOCKED[world - 1];
    }
    try {
        writeFile(path(), toJson(file));
    } catch (const std::exception& error) {
        logError("{}", error.what());  // a full disk must not keep the child from the end page
    }
}

bool OneLine_PlayerData::IsLevelCrossed(int world, int level) const {
    return holds(TotalLevelCrossed[world - 1], level);
}

int OneLine_PlayerData::GetLargestLevel(int world) const {
    int largest = 1;
    for (int level : TotalLevelCrossed[world - 1]) largest = std::max(largest, level);
    return largest;
}

int OneLine_PlayerData::GetTotalLevelCrossed() const {
    int total = 0;
    for (const auto& levels : TotalLevelCrossed) total += int(levels.size());
    return total;
}

bool OneLine_PlayerData::looksOpen(int world) const {
    return world == 1 || LEVELUNLOCKED[world - 1] != 0 ||
           LevelCrossedForOneWorld(world - 1) >= Levels::prvLevelToCrossToUnLock;
}

bool OneLine_PlayerData::opens(int world) const {
    return world == 1 || LevelCrossedForOneWorld(world - 1) > Levels::prvLevelToCrossToUnLock;
}

bool OneLine_PlayerData::isOpen(int world, int level) const {
    return level <= GetLargestLevel(world) + openAhead;
}

void OneLine_PlayerData::SetLevelCrossed(int world, int level) {
    if (IsLevelCrossed(world, level)) return;
    if (Levels::isLevelIsHintLevel(level)) hints += Levels::hintGainForWorld[world - 1];
    TotalLevelCrossed[world - 1].push_back(level);
    SaveData();
}

void OneLine_PlayerData::UnLockedLevelForWorld(int world) {
    LEVELUNLOCKED[world - 1] = 1;
    SaveData();
}

void OneLine_PlayerData::useHint() {
    hints--;
    SaveData();
}

}  // namespace puzzle::one_stroke
