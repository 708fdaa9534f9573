#include "games/sorting/goods_triple/config.h"

namespace sorting::goods_triple {
int GoodsTripleLevelsConfig::GetNominalGoodsCount(int level) const {
    const int listed = Infos.at(level).NominalGoodsCount;
    if (!CalculateNominalGoodsCountByFormula) return listed;
    return int(_startCount * std::pow(float(level), std::pow(_multiplyer, _curve)));
}

std::shared_ptr<GoodsTripleGameConfig> GoodsTripleGameConfig::Load() {
    auto config = GoodsTripleResourcesManager::Instance()->GameConfig();
    config->Init();
    return config;
}

void GoodsTripleGameConfig::Init() {
    for (int id = 0; id < int(_goodConfigs.size()); id++) {
        _goodConfigs[id].ID = id;
        GoodsMap[id] = _goodConfigs[id];
    }
    for (int id : _defaultGoods) DefaultGoodsMap[id] = GoodsMap.at(id);
}

std::shared_ptr<GoodsTripleGameConfig> GoodsTripleResourcesManager::GameConfig() {
    if (!own) own = std::make_shared<GoodsTripleGameConfig>(*_gameConfig);
    return own;
}
}  // namespace sorting::goods_triple
