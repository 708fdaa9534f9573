#pragma once
#include <nlohmann/json.hpp>

namespace server {
using Json = nlohmann::json;
}

// Ends a struct that the server keeps: STORED(Garden, flowers, lastWatered). It is filed under the struct's
// name. A field that is added later starts with its default.
#define STORED(Type, ...)                                           \
    [[maybe_unused]] static constexpr const char* storedAs = #Type; \
    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Type, __VA_ARGS__)
