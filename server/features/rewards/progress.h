#pragma once
// How far a child has come with what a task or a medal asks for.
#include "server/api/feature.h"

namespace server::rewards {

// The goal's "measure", of these days; data/tasks.json lists the measures.
int progressOf(const Account& account, const Json& goal, Day from = firstDay, Day to = lastDay);

}  // namespace server::rewards
