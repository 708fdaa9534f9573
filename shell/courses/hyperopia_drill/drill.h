#pragma once
#include "shell/courses/hyperopia_drill/qh_tool.h"

namespace courses::hyperopia_drill {

// The way through the levels, round and round in both directions, with a record for each level that was
// reached.
class Drill {
public:
    Drill(QH_Data first, std::vector<std::string> levels, int pictureCount);

    void step(bool forward);
    int index() const { return place; }  // of the picture on its level
    QH_Data& data() { return DataDic[current]; }
    const std::vector<QH_Data>& records() const { return DataDic; }

private:
    int picturesOnLevel();
    void moveLevel(int by);

    std::vector<std::string> PlaneList;
    std::vector<QH_Data> DataDic;  // in the order in which they were reached
    int pictureCount, level = 0, place = 0;
    size_t current = 0;
};

}  // namespace courses::hyperopia_drill
