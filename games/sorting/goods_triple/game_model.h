#pragma once
#include "games/sorting/goods_triple/config.h"
#include "games/sorting/goods_triple/injection.h"

namespace sorting::goods_triple {
// The child's progress. Each holder loads a copy of its own and saves the whole of it.
struct GoodsTripleGameModel : GoodsTripleObservable {
    int Level = 0;     // the highest that is open, from 0
    int CurLevel = 0;  // the next to be loaded
    int Cash = 0, Stars = 0, Heart = 0;
    bool IsVibration = false;
    std::vector<int> GoodsPurchased;  // won as rewards, in that order

    static GoodsTripleGameModel Load(const GoodsTripleGameConfig& config);
    void SetDefaults(const GoodsTripleGameConfig& config);
    void Save() const;
    static void SaveToolAmount(GoodsTripleToolType type, int amount);
    static int LoadToolAmount(GoodsTripleToolType type, int defaultToolAmount);
    static void Remove();
    RECORD(Level, CurLevel, Cash, Stars, Heart, IsVibration, GoodsPurchased)
};
}  // namespace sorting::goods_triple
