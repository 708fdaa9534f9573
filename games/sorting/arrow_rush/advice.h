#pragma once
// Which arrow a thoughtful child would tap: for the pointing hand, and for measuring levels.
#include "games/sorting/arrow_rush/rules.h"

namespace sorting::arrow_rush {

using Wanted = std::array<int, kMaxColorNumber>;  // how many arrows the visible targets still need

Cell bestTap(const CellBoard<int>& colors, const Wanted& wanted);

}  // namespace sorting::arrow_rush
