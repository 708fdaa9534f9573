#pragma once
// Levels are drawn anew at each start, from records of ranges that say for which levels they hold.
#include "engine/base/random.h"

namespace runner_templates_a {

// The upper end is never drawn, unless it is also the lower one.
inline int drawn(int min, int max) { return max > min ? randomInt(min, max) : min; }

// The record with minLevel <= level < maxLevel. Several that hold for the same levels take turns; beyond them
// all the last one holds.
template <class Record>
const Record& recordFor(int level, const std::vector<Record>& records) {
    std::vector<const Record*> fitting;
    for (const Record& record : records)
        if (level >= record.minLevel && level < record.maxLevel) fitting.push_back(&record);
    return fitting.empty() ? records.back() : *fitting[level % fitting.size()];
}

}  // namespace runner_templates_a
