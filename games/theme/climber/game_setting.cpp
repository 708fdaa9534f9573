/*
 * Looks up a tile kind's settings and draws kinds by weight.
 */
#include "games/theme/climber/game_setting.h"

#include "engine/base/random.h"

namespace theme::climber {

namespace {
constexpr int kindCount = 6;
}

const TileSetting& Scribblehop_GameSetting::of(TileKind kind) const {
    // In the order of TileKind, whose values are the indices here.
    const TileSetting* all[kindCount] = {&normalTile, &brokenTile,         &oneTimeOnly,
                                         &springTile, &movingHorizontally, &movingVertically};
    return *all[int(kind)];
}

TileKind Scribblehop_GameSetting::drawKind(bool isInit) const {
    using enum TileKind;
    float weights[kindCount];
    for (int kind = 0; kind < kindCount; kind++) weights[kind] = of(TileKind(kind)).weight;
    // A negative result of the draw becomes the normal kind.
    const auto kind = TileKind(std::max(pickWeighted(weights), 0));
    // A broken tile is replaced by one of the other five, drawn without regard to their weights.
    return isInit && kind == broken ? pick({normal, oneTime, spring, horizontal, vertical}) : kind;
}

}  // namespace theme::climber
