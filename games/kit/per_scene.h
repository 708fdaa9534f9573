#pragma once
// A value that outlasts a restart, of which each set of a game has its own while the app runs.
//
//     static PerScene<int> round(1);
//     round.here()++;
#include <map>

#include "engine/world/world.h"

template <class Value>
class PerScene {
public:
    explicit PerScene(Value atFirst) : atFirst(std::move(atFirst)) {}
    Value& here() { return values.try_emplace(sceneName(), atFirst).first->second; }

private:
    Value atFirst;
    std::map<std::string, Value> values;
};
