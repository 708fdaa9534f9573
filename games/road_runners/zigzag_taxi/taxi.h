#pragma once
#include "engine/draw/particles.h"
#include "engine/world/world.h"

namespace road_runners::zigzag_taxi {

class ZT_PlatformController;

// The taxi. It drives over a bridge that fits, and off the end of any other one.
class ZT_PlayerController : public Component {
public:
    int MovementSpeed = 4;     // units a second
    Ref<Object> look;          // holds the chosen vehicle
    Ref<Particles> cloud;      // where it dives into the fog
    Ref<Particles> explosion;  // when its time is up

    Routine CRMoveToNextPlatform(Ref<ZT_PlatformController> next);  // and turns as that one does
    Routine CRMoveToEndOfBridge(Vec3 end, float room);              // and falls, so far ahead at most
    void HandleTimeOut();
    void putBackOn(ZT_PlatformController& platform);

    FIELDS(MovementSpeed, look, cloud, explosion)

private:
    Routine fall(float room);
};

}  // namespace road_runners::zigzag_taxi
