#pragma once
// What a level is made of, and how strong everybody in it is.
#include <string>
#include <vector>

#include "engine/base/json.h"
#include "engine/base/math.h"
#include "engine/draw/picture.h"

namespace action::chicken_defence {

constexpr int xColumn = 12, yRow = 8;  // cells of the map, counted from the lower left

struct GridState {
    bool canBuild = true;
    bool isMonsterPoint = false;  // the road leads over it
    bool hasItem = false;
    int itemID = -1;
};

struct RoundInfo {
    std::vector<int> mMonsterIDList;  // 1 to 6, in the order in which they come
    RECORD(mMonsterIDList)
};

// What an item looks like by day, and in the evening if that is different.
struct ItemLook {
    std::vector<Picture> sprites;
    const Picture& picture(bool isBlue) const { return sprites[isBlue && sprites.size() > 1]; }
    RECORD(sprites)
};

struct PeotectChickenStage {
    int mLevelID = 1;
    std::vector<int> mTowerIDList = {1};
    bool isBlue = false;  // in the shade of the evening
    // From the top, a sign for each cell: "." is free, "x" is not, a letter is the kind of an item, from "a".
    std::vector<std::string> cells;
    std::vector<Vec2> monsterPath;  // the road's corners, from the hole to the nest
    std::vector<RoundInfo> roundInfo;
    RECORD(mLevelID, mTowerIDList, isBlue, cells, monsterPath, roundInfo)

    size_t ground() const {
        return size_t(2 * isBlue + (mLevelID - 1) % 2);
    }  // two by day, two in the evening
    GridState cell(int x, int y) const;

    int monsterHP(int id) const;
    int itemHP(int kind) const;
    int itemPrize(int kind) const;
};

}  // namespace action::chicken_defence
