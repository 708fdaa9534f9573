#pragma once
// Levels are drawn anew at each start, from records of ranges that say for which levels they hold.
#include "engine/base/random.h"

namespace road_runners {

// The upper end is never drawn, unless it is also the lower one.
inline int drawn(int min, int max) { return max > min ? randomInt(min, max) : min; }

// The first record with minLevel <= level < maxLevel; beyond them all the last one holds.
template <class Record>
const Record& recordFor(int level, const std::vector<Record>& records) {
    for (const Record& record : records)
        if (level >= record.minLevel && level < record.maxLevel) return record;
    return records.back();
}

}  // namespace road_runners
