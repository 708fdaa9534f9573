#pragma once
// Which goods a level has and where they stand, and which one it gives as a reward.
#include "games/sorting/goods_triple/config.h"

namespace sorting::goods_triple {
constexpr int triple = 3;  // also the places of a layer and the slots of a shelf
constexpr int noGood = -1;

using DealtLayer = std::vector<int>;         // ids or noGood; none at all once the goods have run out
using DealtShelf = std::vector<DealtLayer>;  // from the front

int goodsOfLevel(const GoodsTripleGameConfig& config, int level);
int secondsOfLevel(const GoodsTripleGameConfig& config, int level);
std::vector<int> kindsInPlay(const GoodsTripleGameConfig& config, const std::vector<int>& purchased);

// Each depth gets whole triples and three empty places, so it can be cleared without the ones behind it.
std::vector<DealtShelf> deal(int goods, int shelves, const std::vector<int>& kinds);

// One that the child doesn't have yet; none when there is no such good for this level.
const GoodsTripleGoodConfig* GetRewardConfig(const GoodsTripleGameConfig& config,
                                             const std::vector<int>& purchased, int level);
}  // namespace sorting::goods_triple
