#pragma once
// A child who looks ahead along the road, for the tests: it knows when to press and when to let go.
#include <deque>

#include "games/road_runners/road_skater/rules.h"

namespace road_runners::road_skater {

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

    // In each frame. What it decides is done `late` seconds later, so it looks on from where the skater will
    // be.
    void look(Ride ride, float speed, float steeringSpeed, const RoadAhead& ahead, float late, float time) {
        constexpr float farthest = 10, between = 2.5f;  // goals across the road
        constexpr float thinkEvery = 0.2f;              // seconds
        told.push_back({press, time});
        float waiting = 0;
        for (const Told& one : told) waiting += one.time;
        for (; waiting > late; told.pop_front()) waiting -= told.front().time;
        for (const Told& one : told) {
            ride.steer(one.press ? 1 : -1, steeringSpeed, one.time);
            ride.move(speed, one.time);
        }

        sinceThought += time;
        held += time;
        if (sinceThought >= thinkEvery) {
            sinceThought = 0;
            float best = worth(goal, ride, speed, steeringSpeed, ahead, late) + 1;  // no change without need
            const float before = goal;
            for (float other = -farthest; other <= farthest; other += between) {
                if (other == before) continue;
                const float value = worth(other, ride, speed, steeringSpeed, ahead, late);
                if (value > best) best = value, goal = other;
            }
        }
        const bool wanted = pressesFor(goal, ride, speed, steeringSpeed);
        if (wanted == press || held < hold) return;
        press = wanted;
        held = 0;
    }

private:
    static constexpr float hold = 0.3f;  // seconds; a child can't tap faster

    // To the right when he would end up on the left of the goal.
    static bool pressesFor(float goal, const Ride& ride, float speed, float steeringSpeed) {
        const float side = ride.facing().x * speed;
        return ride.place.x + side * 0.6f / steeringSpeed < goal;
    }

    float worth(float goal, Ride ride, float speed, float steeringSpeed, const RoadAhead& ahead,
                float late) const {
        constexpr float sight = 2.4f, step = 0.05f;  // seconds ahead
        constexpr float room = 1.6f;                 // kept from hazards
        constexpr float edge = roadWidth / 2 - 2;    // where the wall is near
        constexpr float coinWidth = 1.8f;
        float value = -std::abs(goal) * 0.15f;
        bool now = press;
        float since = held;
        for (float time = 0; time < sight; time += step) {
            since += step;
            if (since >= hold) {
                const bool wanted = pressesFor(goal, ride, speed, steeringSpeed);
                if (wanted != now) now = wanted, since = 0;
            }
            ride.steer(now ? 1 : -1, steeringSpeed, step);
            ride.move(speed, step);
            const float soon = 1 + (sight - time) * 4;
            if (std::abs(ride.place.x) > edge) value -= 4 * soon;
            for (const Hazard& one : ahead.hazards) {
                const Vec2 away = abs(ride.place - one.place + Vec2(0, one.speed * (late + time))) - one.half;
                if (away.x < room && away.y < room) value -= 4 * soon;
            }
            for (Vec2 coin : ahead.coins)
                if (std::abs(coin.x - ride.place.x) < coinWidth &&
                    std::abs(coin.y - ride.place.y) < speed * step)
                    value += 2;
        }
        return value;
    }

    struct Told {
        bool press;
        float time;
    };
    std::deque<Told> told;  // and not done yet

    float goal = 0;           // where he shall ride
    float held = 0;           // seconds since `press` changed
    float sinceThought = 10;  // since the goal was chosen
};

}  // namespace road_runners::road_skater
