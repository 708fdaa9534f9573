// What nearly every file needs, compiled once.
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <numeric>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>
#include <vector>

#include "engine/base/log.h"
#include "engine/world/routine.h"
#include "engine/world/signal.h"
#include "engine/world/timers.h"
#include "engine/world/tween.h"
#include "engine/world/world.h"
