/*
 * Keeps what is known about gratings in memory: the table of rows by name, JSON texts by name, and
 * a configuration that is loaded when first needed. Lookups do not fail on an unknown name; they
 * give a usual row, an empty list or no value, so callers can go on. ClearRaster drops all three
 * stores.
 */
#include "host/gratings/raster_all_manager.h"

#include "core/state/game_static.h"
#include "core/state/path_static.h"
#include "engine/base/random.h"
#include "engine/base/text.h"

// Replaces the old rows. A line needs exactly four fields with numbers in the last two; others are
// logged and skipped, so an error text such as {"code":500} yields no row.
void RasterAllManager::InitOldAllRaster(const std::string& text) {
    logInfo("初始化光栅配置");
    _rasterReceiveDatas.clear();
    for (const std::string& line : split(text, "\n")) {
        if (trimmed(line).empty()) continue;
        std::vector<std::string> fields = split(trimmed(line), ",");
        auto type = fields.size() == 4 ? parseInt(fields[2]) : std::nullopt;
        auto speed = fields.size() == 4 ? parseFloat(fields[3]) : std::nullopt;
        if (type && speed) _rasterReceiveDatas.push_back({fields[0], fields[1], *type, *speed});
        else logWarning("不是光栅配置:{}", line);
    }
}

// The first row of that name wins. The reference points into the table and ends with the next
// InitOldAllRaster or ClearRaster.
const RasterReceiveData& RasterAllManager::FindCNNameRaster(const std::string& cnName) const {
    for (const RasterReceiveData& row : _rasterReceiveDatas)
        if (row.RasterCNName == cnName) return row;
    return AcquiesceRaster();
}

RasterReceiveData RasterAllManager::RandomRaster() const {
    // Without a table there is nothing to pick from.
    return IsOldAllRaster() ? pick(_rasterReceiveDatas) : AcquiesceRaster();
}

const RasterReceiveData& RasterAllManager::AcquiesceRaster() {
    static const RasterReceiveData usual{"超细光球白底红蓝球光栅向左运动慢",
                                         "minuteness_outerglowball_whiteandredandblue",
                                         RasterTypeConfig::Left, 100};
    return usual;
}

// Loaded once and kept; the reference is valid until ClearRaster.
const RasterTypeConfig& RasterAllManager::config() {
    if (!_config)
        _config = loadData<RasterTypeConfig>(std::string(PathStatic::LocalPath::RASTERTYPECONFIG) + ".data");
    return *_config;
}

std::vector<RasterTypeConfig::OldRaster> RasterAllManager::NameFindOldRasterOrder(const std::string& name) {
    for (const auto& order : config().OldRasterOrderConfigs)
        if (order.Name == name) return order.OldRasterConfigs;
    // An empty list tells the caller that the name stands for no sequence.
    return {};
}

std::vector<std::string> RasterAllManager::NameFindOutergBallRaster(const std::string& name) {
    for (const auto& balls : config().OutergBallConfigs)
        if (balls.Name == name) return balls.RasterNames;
    return {};
}

std::optional<std::string> RasterAllManager::IsRasterJson() const {
    auto found = _rasterJsonDict.find(GameStatic::RasterCNName);
    return found == _rasterJsonDict.end() ? std::nullopt : std::optional(found->second);
}

void RasterAllManager::AddRasterJson(const std::string& json) {
    // Filed under the name that is current at this moment, the same key that IsRasterJson looks
    // up. A second text for one name replaces the first.
    _rasterJsonDict[GameStatic::RasterCNName] = json;
}

void RasterAllManager::ClearRaster() {
    _rasterReceiveDatas.clear();
    _rasterJsonDict.clear();
    _config = {};
}
