#pragma once
// A thing as a dark shape of itself, like a ware that is not bought yet.
#include "engine/world/world.h"

class Silhouette {
public:
    void cover(Object& thing, Color color);  // all its models and sprites
    void lift();                             // they look as before

private:
    std::vector<std::function<void()>> before;
};
