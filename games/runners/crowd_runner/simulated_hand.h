/*
 * Plays a level in steps of a thirtieth of a second, with a steering hand that can be late,
 * tremble and err. On every third frame wantedPlace rates places across the road and returns the
 * cheapest; play queues it and steers there once the player's lateness has passed. The choices
 * list is shared between them and holds the decision for each door pair through the whole run.
 */
#pragma once
// For tests and the level maker: somebody who plays a run without a screen.
#include <algorithm>
#include <deque>

#include "games/runners/crowd_runner/squad_run.h"

namespace runners::crowd_runner {

struct Player {
    std::string name;
    float late = 0.2f;     // seconds from seeing something to steering
    float tremble = 0;     // units to either side
    float wrongDoors = 0;  // the share of doors at which it takes the worse one
    float minds = 1;       // how much of the hazards it sees
    bool steers = true;
};
// Values go by position: late, tremble, wrongDoors, minds. What is left out keeps its default, so
// "good" neither trembles nor errs at doors.
inline const std::vector<Player> players{{"good"},
                                         {"slow", 0.6f, 0.3f, 0.2f},
                                         {"trembling", 0.3f, 1.2f, 0.2f},
                                         {"guessing", 0.4f, 0.5f, 0.5f},
                                         {"small", 0.6f, 0.8f, 0.35f, 0.6f}};

struct Played {
    bool won;
    int runners;    // that reached the stairs
    float seconds;  // until then, or until the last one was lost
};

inline float wantedPlace(const SquadRun& run, const Player& player, Random& chance,
                         std::vector<int>& choices) {
    constexpr float looksAhead = 26;
    const float radius = run.radius();
    float best = 0, least = 1e9f;
    // With a reach of 6.4 this tries 17 places, 0.8 apart; the 0.01 keeps rounding from dropping
    // the last. If the squad fills the road, reach is 0 and the smallest step of 0.05 lets the
    // loop end after x = 0.
    for (float x = -run.reach(); x <= run.reach() + 0.01f; x += std::max(run.reach() / 8, 0.05f)) {
        // A slight cost for moving, so that among equal places the nearest wins.
        float cost = std::abs(x - run.place().x) * 0.02f;
        // From 1/3 at the squad down to 1/29 at 26 units ahead; 0 for what is farther or already
        // behind the squad.
        const auto weight = [&](float z) {
            const float ahead = z - run.place().z;
            return ahead < -radius || ahead > looksAhead ? 0 : 1 / (3 + std::max(ahead, 0.0f));
        };
        // A choice is drawn once for a pair and kept, so the player doesn't waver between looks.
        for (size_t i = 0; i < run.doorPairs().size(); i++) {
            const SquadRun::DoorPair& pair = run.doorPairs()[i];
            if (pair.used || weight(pair.z) == 0) continue;
            while (choices.size() <= i) choices.push_back(randomChance(player.wrongDoors, chance) ? -1 : 1);
            const int now = int(run.squad().size()), left = pair.doors.leftBonus.runnersToAdd(now),
                      right = pair.doors.rightBonus.runnersToAdd(now);
            // 1 is right, -1 left, and a wrong choice flips it. With 10 runners, +15 beats x2,
            // which adds 10. Places not far enough to that side pay for the missed gain.
            const float side = (right > left ? 1.0f : -1.0f) * float(choices[i]);
            if (x * side < std::min(2.0f, run.reach() * 0.6f))
                cost += weight(pair.z) * float(std::max(left, right)) / float(now + 1) * 3;
        }
        for (auto* hazards : {&run.spikes(), &run.saws()})
            for (const SquadRun::Hazard& hazard : *hazards) {
                const float over = radius + hazard.half.x + 0.4f - std::abs(x - hazard.place.x);
                if (over > 0) cost += weight(hazard.place.z) * over * player.minds;
            }
        for (const SquadRun::Enemy& enemy : run.enemies())
            if (std::abs(enemy.place.x - x) < radius + 6)
                cost += weight(enemy.place.z) * 2 / float(run.squad().size()) * player.minds;
        if (cost < least) least = cost, best = x;
    }
    return best;
}

inline Played play(const LevelSequence& level, int start, const Player& player, uint64_t seed) {
    constexpr float frame = 1.0f / 30, longest = 120;
    constexpr int looksEvery = 3;  // frames
    Random chance(seed);
    SquadRun run(level, start, Random(seed));
    // Time runs while the squad still waits, so this only shifts where the patrols are at the
    // start.
    run.advance(chance.number(0, 6));
    run.start();
    std::deque<float> wanted;
    std::vector<int> choices;
    float seconds = 0;
    for (int i = 0; run.state() == SquadRun::State::running && seconds < longest; i++, seconds += frame) {
        if (player.steers && i % looksEvery == 0) {
            wanted.push_back(wantedPlace(run, player, chance, choices) +
                             chance.number(-player.tremble, player.tremble));
            // Looks are 0.1 seconds apart: with late at 0.25, the third look sends off the first,
            // and from then on each look sends one.
            if (float(wanted.size()) * looksEvery * frame > player.late) {
                run.steer(wanted.front());
                wanted.pop_front();
            }
        }
        run.advance(frame);
    }
    // Climbing means that the finish line was crossed; being still on the road after 120 seconds
    // counts as not won.
    return {run.state() == SquadRun::State::climbing, int(run.squad().size()), seconds};
}

}  // namespace runners::crowd_runner
