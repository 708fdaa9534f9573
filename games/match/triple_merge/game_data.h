#pragma once
// What the farm keeps in the stored settings. Nothing is held in memory, so both scenes always agree.
#include <array>

#include "games/kit/purse.h"
#include "games/match/triple_merge/farm.h"

namespace match::triple_merge {

// The codes of the items that wait to be placed.
struct ItemCodes {
    int cJewNo = Code::empty, cPreviewNo = Code::empty;
    std::array<int, 2> ready{};  // put by
};

struct StoredGame {
    Farm farm;
    ItemCodes items;
    int cScore = 0;
};

namespace TF_GameData {
StoredGame load();  // an empty one when none is in progress, or what is stored is damaged
void save(const StoredGame& game);
void ClearGame();  // and its counters; coins, tools and the bests stay

Purse coins();
Purse owned(int tool);
int GetBestScore(int score);  // with this one

int64_t made(int code);
void AddJewNo(int code);
void AddStep();
void AddItemUse();
}  // namespace TF_GameData

}  // namespace match::triple_merge
