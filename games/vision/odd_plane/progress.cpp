#include "games/vision/odd_plane/progress.h"

#include <cmath>

#include "core/state/local_prefs.h"

namespace vision::odd_plane {
namespace {
constexpr Progress fresh;
constexpr int mostPlanes = 12;
constexpr float massStep = 0.5f;
constexpr float tooLight = 2;      // here the speed begins anew
constexpr int cycleBonus = 144;    // a point for each wave of a cycle
constexpr int pointsForMass = 18;  // for each unit that is gone

constexpr char countKey[] = "PlaneAllianceCreatCount";
constexpr char massKey[] = "PlaneAllianceMass";
constexpr char cyclesKey[] = "PlaneAllianceWriteIndex";
constexpr char scoreKey[] = "PlaneAllianceScore";
}  // namespace

Progress Progress::stored() {
    const Progress read{LocalPrefs::GetInt(countKey, fresh.CreatCount),
                        LocalPrefs::GetFloat(massKey, fresh.Mass), LocalPrefs::GetInt(cyclesKey),
                        LocalPrefs::GetInt(scoreKey)};
    const bool sound = read.CreatCount >= fresh.CreatCount && read.CreatCount <= mostPlanes &&
                       read.Mass > tooLight && read.Mass <= fresh.Mass && read.WriteIndex >= 0 &&
                       read.Score >= 0;
    return sound ? read : fresh;
}

void Progress::store() const {
    LocalPrefs::SetInt(countKey, CreatCount);
    LocalPrefs::SetFloat(massKey, Mass);
    LocalPrefs::SetInt(cyclesKey, WriteIndex);
    LocalPrefs::SetInt(scoreKey, Score);
}

void Progress::winWave() {
    int forPlanes = CreatCount - 2;
    if (++CreatCount > mostPlanes) {
        CreatCount = fresh.CreatCount;
        forPlanes = 1;
        Mass -= massStep;
        if (Mass <= tooLight) {
            Mass = fresh.Mass;
            Score += cycleBonus * ++WriteIndex;
        }
    }
    Score += int(std::ceil(pointsForMass * (fresh.Mass - Mass))) + forPlanes;
}

float Progress::drag(int level) const { return Mass * (level == 1 ? 0.7f : level == 2 ? 0.3f : 1); }

}  // namespace vision::odd_plane
