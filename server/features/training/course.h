#pragma once
#include "server/api/feature.h"

namespace server::training {

// For tests and /control/: ends so many of today's courses, as if the child had played them well.
void trainCourses(Call& call, int count);

}  // namespace server::training
