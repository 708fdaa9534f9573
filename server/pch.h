// What nearly every file of the server needs, compiled once.
#pragma once
#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>

#include "server/api/feature.h"
