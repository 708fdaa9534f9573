#pragma once
// The tap, its drops, and the glass that counts them.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/events.h"
#include "engine/world/signal.h"

namespace physics_drawing::draw_line_to_glass {

class HCDL_Water : public Component {
public:
    Ref<Object> vapour;  // seen once it evaporates
    Sound hiss;

    void contactEnter(const Contact& contact) override;
    FIELDS(vapour, hiss)

private:
    void evaporate();
};

// Off until the line is drawn. Then it pours all it has.
class HCDL_Tap : public Component {
public:
    Ref<Object> Water, t;  // one drop; the spout
    int maxWater = 120;
    Ref<SoundSource> running;
    Ref<Object> waiting;  // hangs from the spout before

    void started() override;
    FIELDS(Water, t, maxWater, running, waiting)

private:
    void pour();
    Timer pouring;
    int poured = 0;
};

// The inside of the glass.
class HCDL_Glass : public Component {
public:
    std::vector<Picture> glassSprites;  // with water, full, and left without
    Sound ping;
    int waterInGlass = 0;

    void show(int picture);
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(glassSprites, ping)
};

}  // namespace physics_drawing::draw_line_to_glass
