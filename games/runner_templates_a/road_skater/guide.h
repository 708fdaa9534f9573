#pragma once
// Looks ahead along the road, and tells when to press and when to let go. The hint hand does what it says.
#include <deque>

#include "games/runner_templates_a/road_skater/rules.h"

namespace runner_templates_a::road_skater {

struct Hazard {
    Vec2 place, half;
    float speed = 0;  // towards the skater
};

struct RoadAhead {
    std::vector<Hazard> hazards;
    std::vector<Vec2> coins;
};

class Guide {
public:
    bool press = false;
    bool isFollowed() const { return !told.empty() && told.front().press; }  // by now, so late

    // In each frame. Whoever follows it does so `late` seconds later, so it looks on from where he will be.
    void look(Ride ride, float speed, float steeringSpeed, const RoadAhead& ahead, float late, float time);

private:
    float worth(float goal, Ride ride, float speed, float steeringSpeed, const RoadAhead& ahead,
                float late) const;

    struct Told {
        bool press;
        float time;
    };
    std::deque<Told> told;  // and not followed yet

    float goal = 0;           // where he shall ride
    float held = 0;           // seconds since `press` changed
    float sinceThought = 10;  // since the goal was chosen
};

}  // namespace runner_templates_a::road_skater
