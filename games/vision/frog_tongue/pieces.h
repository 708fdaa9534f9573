#pragma once
// What crosses the pond.
#include "engine/ui/image.h"
#include "engine/world/routine.h"

namespace vision::frog_tongue {

// Seen from the pond's middle.
struct Crossing {
    Vec2 SpawnPos{0}, TargetPos{0};
};
// From an edge to the line of the opposite one, maybe beyond its end.
Crossing randomCrossing(Vec2 pond);

class FCBItem : public Component {
public:
    void cross(Crossing way, float moveTime);  // and is gone
    void stop() { moving.stop(); }
    FIELDS()

private:
    Routine move(Crossing way, float moveTime);
    Routine moving;
};

class FCBBug : public FCBItem {
public:
    Ref<Image> look;

    void Init(Crossing way, float moveTime, const Picture& skin);
    bool PlayerGetBug(Object& TongueTrans);  // false when it sticks there already
    FIELDS_OF(FCBItem, look)
};

class FCBObstacle : public FCBItem {
public:
    void struck();
    FIELDS_OF(FCBItem)
};

}  // namespace vision::frog_tongue
