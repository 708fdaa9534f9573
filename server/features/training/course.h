#pragma once
#include "server/api/feature.h"

namespace server::training {

// The minutes in courses that were left in the middle, for those who count all time at the screen.
std::vector<Training> leftOpen(Call& call, Account& account);

// For tests and /control/: ends so many of today's courses, as if the child had played them well.
void trainCourses(Call& call, int count);

}  // namespace server::training
