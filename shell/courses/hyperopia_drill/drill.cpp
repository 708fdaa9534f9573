#include "shell/courses/hyperopia_drill/drill.h"

#include <algorithm>

namespace courses::hyperopia_drill {

Drill::Drill(QH_Data first, std::vector<std::string> levels, int pictureCount)
    : PlaneList(std::move(levels)), DataDic{std::move(first)}, pictureCount(pictureCount) {}

int Drill::picturesOnLevel() { return std::min(pictureCount, QH_Tool::GeTLoadNumber(data())); }

void Drill::step(bool forward) {
    if (forward && ++place >= picturesOnLevel()) {
        moveLevel(1);
        place = 0;
    } else if (!forward && --place < 0) {
        moveLevel(-1);
        place = picturesOnLevel() - 1;
    }
}

void Drill::moveLevel(int by) {
    const int count = int(PlaneList.size());
    level = (level + count + by) % count;
    QH_Data fresh = data();
    current = std::ranges::find(DataDic, PlaneList[level], &QH_Data::planDropdown) - DataDic.begin();
    if (current < DataDic.size()) return;
    fresh.planDropdown = PlaneList[level];
    fresh.textureCount = fresh.trueCount = fresh.falseCount = 0;
    fresh.dateTime = QH_Tool::GetDateTime();
    DataDic.push_back(std::move(fresh));
}

}  // namespace courses::hyperopia_drill
