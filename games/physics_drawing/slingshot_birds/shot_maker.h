#pragma once
// How to hit something, by which levels are proved.
#include "games/physics_drawing/slingshot_birds/bird.h"

namespace physics_drawing::slingshot_birds {

struct Flight {
    Vec2 from{0}, velocity{0};
    Vec2 at(float seconds) const;
};
// Once a bird has left the sling that was pulled so far from its middle.
Flight flightAfter(Vec2 pull);

// What stands in the room now.
class Obstacles {
public:
    Obstacles();

    // How many blocks, which may break, it meets before its first clock. None when something firm or too many
    // of them stand before it.
    std::optional<int> blocksBefore(const Flight& flight) const;

    // The same for a bird whose flight would end elsewhere, but for a tap on its way: `tapped` hears where
    // and how fast it is then.
    using Tapped = std::function<std::optional<int>(const Flight&)>;
    std::optional<int> blocksWithSkill(const Flight& flight, const Tapped& tapped) const;

    bool isFree(Vec2 bird) const;

private:
    enum class Kind { clock, block, firm };
    struct Obstacle {
        Bounds2D area;
        Kind kind;
        bool touches(Vec2 bird) const;
    };
    std::vector<Obstacle> all;
};

// The easiest way to pull this bird, so that it or its skill reaches a clock. None when it can't.
std::optional<Vec2> bestPull(const SlingfowlBird& bird);
// Whether a tap now would hush a clock.
bool isTimeToTap(SlingfowlBird& bird);

}  // namespace physics_drawing::slingshot_birds
