/*
 * Keeps progress in LocalPrefs: the number of wins, and for each level whether it is open and its
 * best rating, as numbers joined by "|". ReadData has to run before won, which indexes the levels
 * it fills and then stores everything through SaveData.
 */
#include "games/action/chicken_defence/progress.h"

#include "core/state/local_prefs.h"
#include "engine/base/text.h"

namespace action::chicken_defence {

namespace {
constexpr std::string_view savedKey = "ProtectChicken", winsKey = "ProtectChickenadventrueModelNum",
                           openKey = "ProtectChickenunLocked", ratingsKey = "ProtectChickencarrotState";
constexpr int worstState = 3;

// What is missing or damaged reads as 0.
std::vector<int> numbersIn(std::string_view key, size_t count) {
    std::vector<int> numbers;
    for (const std::string& part : split(LocalPrefs::GetString(key), "|"))
        numbers.push_back(std::atoi(part.c_str()));
    // Too short a list is filled up with zeros and too long a one is cut, so callers can index up
    // to count.
    numbers.resize(count);
    return numbers;
}
}  // namespace

int GetCarrotState(int carrotHp) { return carrotHp >= 4 ? 1 : carrotHp >= 2 ? 2 : worstState; }

void PeotectChickenPlayerManager::ReadData() {
    levels.assign(levelCount, {});
    adventrueModelNum = 0;
    if (!initPlayerManager && LocalPrefs::HasKey(savedKey)) {
        adventrueModelNum = LocalPrefs::GetInt(winsKey);
        const std::vector<int> open = numbersIn(openKey, levels.size()),
                               states = numbersIn(ratingsKey, levels.size());
        for (size_t i = 0; i < levels.size(); i++)
            levels[i] = {open[i] == 1, std::clamp(states[i], 0, worstState)};
    }
    // Set after reading, so the first level is open even if the stored list is damaged.
    levels.front().unLocked = true;
}

void PeotectChickenPlayerManager::SaveData() const {
    std::string open, states;
    for (const Level& level : levels) {
        const std::string_view between = open.empty() ? "" : "|";
        open += std::string(between) + (level.unLocked ? "1" : "0");
        states += std::string(between) + std::to_string(level.mCarrotState);
    }
    LocalPrefs::SetInt(winsKey, adventrueModelNum);
    LocalPrefs::SetString(openKey, open);
    LocalPrefs::SetString(ratingsKey, states);
    LocalPrefs::SetInt(savedKey, 1);
    // The flag is static, so a later ReadData in the same run takes what was just stored.
    initPlayerManager = false;
}

void PeotectChickenPlayerManager::won(int level, int carrotHp) {
    int& best = levels[size_t(level)].mCarrotState;
    const int state = GetCarrotState(carrotHp);
    // Lower is better, but 0 means no win yet and gives way to any rating: 0 becomes 3, 3 becomes
    // 1, and 1 stays when 2 comes.
    if (best == 0 || best > state) best = state;
    if (size_t(level) + 1 < levels.size()) levels[size_t(level) + 1].unLocked = true;
    adventrueModelNum++;
    SaveData();
}

}  // namespace action::chicken_defence
