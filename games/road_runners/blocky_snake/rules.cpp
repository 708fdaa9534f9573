#include "games/road_runners/blocky_snake/rules.h"

#include "engine/base/format.h"
#include "games/road_runners/road_kit/levels.h"

namespace road_runners::blocky_snake {

float grown(float min, float max, int step, float amount, int score) {
    const int steps = step > 0 ? score / step : 0;
    return std::min(min + amount * float(steps), max);
}

B_S_BlockType RandomAvailableBlockType(const std::vector<B_S_BlockConfig>& configs, int score) {
    std::vector<B_S_BlockType> types;
    for (const B_S_BlockConfig& one : configs)
        if (one.minScoreToCreate <= score) types.push_back(one.blockType);
    return types.empty() ? B_S_BlockType::EASY : types[randomInt(0, int(types.size()))];
}

int GetBlockNumber(const std::vector<B_S_BlockConfig>& configs, B_S_BlockType type) {
    for (const B_S_BlockConfig& one : configs)
        if (one.blockType == type) return drawn(one.minBlockNumber, one.maxBlockNumber);
    return 1;
}

int GetRandomBodyPartNumber(const std::vector<B_S_BodyPartAdderConfig>& configs, int score) {
    int most = 0;
    for (const B_S_BodyPartAdderConfig& one : configs)
        if (one.minScoreToCreate <= score) most = std::max(most, one.maxBodyPartNumber);
    return configs.empty() ? 1 : drawn(configs.front().minBodyPartNumber, most);
}

std::string FloatToMeters(float distance) {
    if (distance < 1000) return formatText("{0} M", std::nearbyint(distance));
    return formatText("{0:0.00} KM", distance / 1000);
}

}  // namespace road_runners::blocky_snake
