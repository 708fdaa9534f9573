#include "games/sorting/goods_triple/game_model.h"

#include "engine/base/settings.h"

namespace sorting::goods_triple {
namespace {
constexpr auto _gameModelKey = "model", _toolKeyPattern = "tool{0}";

std::string toolKey(GoodsTripleToolType type) {
    return formatText(_toolKeyPattern, enumNames<GoodsTripleToolType>[int(type)]);
}
}  // namespace

GoodsTripleGameModel GoodsTripleGameModel::Load(const GoodsTripleGameConfig& config) {
    if (const std::string text = settings().getText(_gameModelKey); !text.empty()) {
        try {
            auto stored = fromJson<GoodsTripleGameModel>(text);
            // Below 0 every level would be locked for good.
            stored.Level = std::max(stored.Level, 0);
            stored.CurLevel = std::max(stored.CurLevel, 0);
            return stored;
        } catch (const std::exception& error) {
            logText(LogLevel::exception, "The stored progress is damaged: {}", error.what());
        }
    }
    GoodsTripleGameModel fresh;
    fresh.SetDefaults(config);
    return fresh;
}

void GoodsTripleGameModel::SetDefaults(const GoodsTripleGameConfig& config) {
    Level = CurLevel = config.DefaultLevel;
    Cash = config.DefaultCash;
    Stars = Heart = 0;
    IsVibration = true;
}

void GoodsTripleGameModel::Save() const { settings().setText(_gameModelKey, toJson(*this)); }

void GoodsTripleGameModel::SaveToolAmount(GoodsTripleToolType type, int amount) {
    settings().setInt(toolKey(type), amount);
    settings().saveNow();
}

int GoodsTripleGameModel::LoadToolAmount(GoodsTripleToolType type, int defaultToolAmount) {
    return settings().getInt(toolKey(type), defaultToolAmount);
}

void GoodsTripleGameModel::Remove() {
    settings().remove(_gameModelKey);
    for (auto type : {GoodsTripleToolType::None, GoodsTripleToolType::Hint}) settings().remove(toolKey(type));
    settings().saveNow();
}
}  // namespace sorting::goods_triple
