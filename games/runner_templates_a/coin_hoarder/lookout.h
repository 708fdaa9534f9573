#pragma once
// Looks ahead for a child that doesn't yet see what to do.
#include "engine/base/math.h"

namespace runner_templates_a::coin_hoarder {

// How far off the middle of the road it is best to drive now: past dangers, to a piggy bank that can be paid,
// and over coins.
float bestPlace();

}  // namespace runner_templates_a::coin_hoarder
