#pragma once
#include "engine/base/json.h"
#include "engine/draw/camera.h"
#include "engine/draw/daylight.h"
#include "engine/world/pool.h"

namespace road_runners::zigzag_taxi {

class ZT_PlatformController;

// On the camera below its root: keeps the taxi, the gap and the next roof in sight, however far apart.
class GapView : public Component {
public:
    float glide = 0.5f;  // seconds behind

    void started() override;
    void lateFrame() override;
    FIELDS(glide)

private:
    Vec3 wanted() const;
    void look();

    Vec3 shown{0}, speed{0};
};

// The town below: whatever is high enough to look out of the fog, around the road. Each level has another
// morning, and other quarters.
class FogTown : public Component {
public:
    struct Morning {
        Color top, bottom, sun;
        RECORD(top, bottom, sun)
    };
    std::vector<Morning> mornings;
    Ref<Daylight> light;
    std::vector<Ref<Object>> templates;
    int kinds = 3;         // of them in one level
    Ref<Object> surprise;  // comes rarely
    float surpriseChance = 0.06f;
    int count = 18;                    // around each new platform
    float nearest = 6, farthest = 28;  // from its middle
    float highest = -3.5f, lowest = -6.5f;

    void started() override;
    void frame() override;
    FIELDS(mornings, light, templates, kinds, surprise, surpriseChance, count, nearest, farthest, highest,
           lowest)

private:
    void settle(Vec3 middle);

    std::vector<Pool> pools;  // the last one is the surprise's
    Ref<ZT_PlatformController> last;
};

}  // namespace road_runners::zigzag_taxi
