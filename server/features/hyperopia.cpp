// Results of the hyperopia drill. Guests may try it too; theirs stay on their device alone.
#include "server/api/feature.h"

namespace server {
namespace {

constexpr std::size_t mostLevels = 13, mostKept = 1000;

struct DrillLevel {
    std::string versionDropdown, distanceDropdown, planDropdown, eyeDropdown, eyeDistanceDropdown, dateTime;
    int textureCount = 0, trueCount = 0, falseCount = 0;
    STORED(DrillLevel, versionDropdown, distanceDropdown, planDropdown, eyeDropdown, eyeDistanceDropdown,
           dateTime, textureCount, trueCount, falseCount)
};

struct Drills {
    std::vector<DrillLevel> levels;  // the oldest first
    STORED(Drills, levels)
};

Json addDrill(Call& call) {
    const auto levels = call.body.value("datas", std::vector<DrillLevel>());
    if (levels.empty() || levels.size() > mostLevels) refuse("小测记录不完整", malformed);
    for (const DrillLevel& level : levels)
        if (level.planDropdown.empty() ||
            std::min({level.textureCount, level.trueCount, level.falseCount}) < 0)
            refuse("小测记录有误", malformed);
    if (!call.loggedIn()) return 0;

    auto& kept = call.account().state<Drills>().levels;
    kept.insert(kept.end(), levels.begin(), levels.end());
    if (kept.size() > mostKept) kept.erase(kept.begin(), kept.end() - mostKept);
    return kept.size();
}

const Path paths[] = {{"/appUser/addHyperopiaQuantitativeData", addDrill, Path::guestsToo}};

}  // namespace
}  // namespace server
