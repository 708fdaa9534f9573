/*
 * Works out what lies on each cell of a level and how much its weasels and items endure or pay.
 * Everything is computed on demand from the stage's own data, and nothing is changed.
 */
#include "games/action/chicken_defence/stages.h"

namespace action::chicken_defence {

namespace {
constexpr int easyLevels = 4;  // whose few weasels are twice as tough

bool isBetween(float at, float from, float to) {
    return at >= std::min(from, to) && at <= std::max(from, to);
}
float itemSize(int kind) { return float(1400 - 100 * kind); }
}  // namespace

// A cell is road if it lies in the rectangle between two successive corners: (2,6) to (2,3) covers
// the cells from (2,3) to (2,6).
GridState PeotectChickenStage::cell(int x, int y) const {
    GridState state;
    for (size_t i = 1; i < monsterPath.size(); i++)
        state.isMonsterPoint |= isBetween(float(x), monsterPath[i - 1].x, monsterPath[i].x) &&
                                isBetween(float(y), monsterPath[i - 1].y, monsterPath[i].y);
    // Rows are written from the top but y counts from below, so y = 0 reads the last of 8 rows.
    const char sign = cells.empty() ? '.' : cells[size_t(yRow - 1 - y)][size_t(x)];
    state.canBuild = !state.isMonsterPoint && sign != 'x';
    state.hasItem = state.canBuild && sign != '.';
    if (state.hasItem) state.itemID = sign - 'a' + 1;
    return state;
}

// Level 1, id 1, no third tower: 28 doubled is 56, times 1.6 is 89.6, cut to 89.
int PeotectChickenStage::monsterHP(int id) const {
    float points = std::sqrt(float(mLevelID)) * float(28 * id);
    if (mLevelID <= easyLevels) points *= 2;
    if (mTowerIDList.size() >= 3) points *= std::sqrt(float(mTowerIDList[2]) / 1.85f);
    return int(points * 1.6f);
}

int PeotectChickenStage::itemHP(int kind) const {
    float points = std::floor(std::sqrt(1.2f * itemSize(kind)));
    if (mLevelID <= easyLevels) points *= 4;
    points *= std::sqrt(float(mLevelID));
    for (size_t i = 2; i < mTowerIDList.size(); i++) points *= std::sqrt(2 * float(mTowerIDList[i]));
    return int(points * 6);
}

// Up to level 9 the coins are divided by part. Kind 1 gives 36 * 20 = 720, which is 387 in level 1
// and the full 720 from level 10.
int PeotectChickenStage::itemPrize(int kind) const {
    const float coins = std::floor(std::sqrt(itemSize(kind))) * 20;
    const float part = mLevelID <= 9 ? std::sqrt(3.5f - 1.1f * float(mLevelID) / 20) : 1;
    return int(std::max(coins / part, 25.0f));
}

}  // namespace action::chicken_defence
