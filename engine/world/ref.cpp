/*
 * Gives each living target a slot and the slot's current generation, which a Ref compares to learn
 * whether its target still lives. A dying target raises that number before the slot is reused, so
 * old Refs stay empty even when a new target moves in.
 */
#include "engine/world/ref.h"

#include <execinfo.h>

#include <vector>

#include "engine/world/left_out.h"

namespace refs {
const uint32_t* generations = nullptr;

std::array<void*, 6> emptyUse{};

void throwEmpty() {
    emptyUse = {};
    backtrace(emptyUse.data(), int(emptyUse.size()));
    throw EmptyRef();
}
}  // namespace refs

namespace {
struct Slots {
    std::vector<uint32_t> generations;
    std::vector<uint32_t> free;
};

// Never destroyed: class-wide Refs are read until the very end.
Slots& slots() {
    static Slots& all = *new Slots;
    return all;
}
}  // namespace

Target::Target() {
    Slots& all = slots();
    if (all.free.empty()) {
        slot = uint32_t(all.generations.size());
        all.generations.push_back(1);
        // Growing may have moved the array that Refs read through this pointer.
        refs::generations = all.generations.data();
    } else {
        slot = all.free.back();
        all.free.pop_back();
    }
    generation = all.generations[slot];
}

Target::~Target() {
    slots().generations[slot]++;
    slots().free.push_back(slot);
}
