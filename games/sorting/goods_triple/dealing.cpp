#include "games/sorting/goods_triple/dealing.h"

#include "engine/base/random.h"
#include "games/kit/holds.h"

namespace sorting::goods_triple {
namespace {
constexpr int _emptyPlaces = 3;  // at each depth

bool isMultiple(int level, int of) { return of != 0 && level % of == 0; }
}  // namespace

int goodsOfLevel(const GoodsTripleGameConfig& config, int level) {
    return config.LevelsConfig.GetNominalGoodsCount(level) / triple * triple + triple;
}

int secondsOfLevel(const GoodsTripleGameConfig& config, int level) {
    const bool isShort = isMultiple(level, config.DurationShortLevelMultiple);
    return int((isShort ? config.DurationShort : config.DurationNormal) * float(goodsOfLevel(config, level)));
}

std::vector<int> kindsInPlay(const GoodsTripleGameConfig& config, const std::vector<int>& purchased) {
    std::vector<int> kinds = config._defaultGoods;
    for (int id : purchased)
        if (config.GoodsMap.contains(id) && !holds(kinds, id)) kinds.push_back(id);
    return kinds;
}

std::vector<DealtShelf> deal(int goods, int shelves, const std::vector<int>& kinds) {
    if (shelves < 1 || kinds.empty()) throw std::invalid_argument("a level needs shelves and kinds of goods");
    const int triples = goods / triple;
    std::vector<DealtShelf> dealt(shelves);
    int given = 0;
    for (int layersLeft = triples + 3 * (triples / shelves) + 3; layersLeft > 0; layersLeft -= shelves) {
        const int layers = std::min(layersLeft, shelves);
        std::vector<int> places(_emptyPlaces, noGood);
        for (; given < goods && int(places.size()) < layers * triple; given++)
            places.push_back(kinds[given / triple % kinds.size()]);
        places = shuffled(std::move(places));

        for (int shelf = 0; shelf < layers; shelf++) dealt[shelf].emplace_back();
        for (size_t i = 0; i < places.size(); i++) dealt[i / triple].back().push_back(places[i]);
    }
    return dealt;
}

const GoodsTripleGoodConfig* GetRewardConfig(const GoodsTripleGameConfig& config,
                                             const std::vector<int>& purchased, int level) {
    const bool premium = level != 0 && isMultiple(level, config.PremiumGoodLevelMultiple);
    std::vector<const GoodsTripleGoodConfig*> offered;
    for (auto& [id, good] : config.GoodsMap)
        if (good.IsPremium == premium && !config.DefaultGoodsMap.contains(id) && !holds(purchased, id))
            offered.push_back(&good);
    return pick(offered);
}
}  // namespace sorting::goods_triple
