#pragma once
// A squad's run along the road of one level, and up the stairs behind it. It needs no screen: the game shows
// it, and a simulation plays it to prove the levels.
//
//     SquadRun run(level, 5);
//     run.start();
//     run.steer(-3);
//     run.advance(frameTime());
//     for (const SquadRun::Event& event : run.takeEvents()) …
#include "games/runners/crowd_runner/road.h"

namespace runners::crowd_runner {

constexpr int mostRunners = 200;
constexpr float radiusFactor = 0.5f;  // a squad of n fills a circle of radius 0.5 √n

constexpr int stairCount = 20;  // as many as a pyramid of the largest squad has lines
constexpr float stairHeight = 1.7f, stairDepth = 3, stairsBegin = 24;  // the last one behind the finish line
constexpr float bonusStep = 0.1f;

float stairBonus(int stair);     // the number on it
int coinsFor(int stairsPassed);  // at the end of a run

Vec3 spiralPlace(int number);  // where a crowd's members stand around its middle

struct Slot {
    Vec3 place;  // from the middle of the lowest line
    int line;    // 0: the lowest
};
std::vector<Slot> pyramid(int runners);

class SquadRun {
public:
    enum class State { waiting, running, climbing, complete, lost };

    struct Runner {
        int number;  // it keeps it
        Vec3 place;  // from the squad's middle
        Vec3 speed{0};
        bool targeted = false;
        Slot slot{};  // in the pyramid
    };
    struct Enemy {
        Vec3 place;
        Vec3 way{0, 0, -1};  // that it faces
        int target = -1;     // a runner's number
        bool attacks = false;
        float attackTimer = 0;
    };
    struct Hazard {
        Patrol patrol;
        Vec3 place;
        Vec2 half;  // of the ground that it covers
    };
    struct DoorPair {
        Doors doors;
        float z;
        bool used = false;
    };
    struct Event {
        enum Kind { runnersAdded, runnerDied, enemyDied, finishLine, lineDropped, complete, lost } kind;
        Vec3 place{0};   // in the world
        int number = 0;  // of runners that came, of the line that stays behind; the side of the door
        int side = 0;
    };

    SquadRun(const LevelSequence& level, int runners, Random chance = Random());

    void start();
    void steer(float x) { wantedX = x; }
    void advance(float seconds);
    std::vector<Event> takeEvents() { return std::exchange(events, {}); }

    State state() const { return now; }
    Vec3 place() const { return middle; }  // of the squad
    float radius() const;
    float reach() const;  // how far to the side its middle may go
    float progress() const { return middle.z / finish; }
    float finishLine() const { return finish; }
    int stairsPassed() const { return stairs; }

    const std::vector<Runner>& squad() const { return runners; }
    const std::vector<Vec3>& onStairs() const { return stopped; }
    const std::vector<Enemy>& enemies() const { return rivals; }
    const std::vector<Hazard>& spikes() const { return spikeBalls; }
    const std::vector<Hazard>& saws() const { return sawBlades; }
    const std::vector<DoorPair>& doorPairs() const { return doors; }

    void addRunners(int amount);

private:
    void step(float seconds);
    void gather(float seconds);
    void passDoors();
    void meetHazards();
    void moveEnemies(float seconds);
    void climb(float seconds);
    void explode(size_t runner);

    State now = State::waiting;
    Vec3 middle{0};
    float wantedX = 0, finish = 0, time = 0;
    bool slow = false;
    int stairs = 0, lastNumber = 0;
    std::vector<Runner> runners;
    std::vector<Vec3> stopped;
    std::vector<Enemy> rivals;
    std::vector<Hazard> spikeBalls, sawBlades;
    std::vector<DoorPair> doors;
    std::vector<Event> events;
};

}  // namespace runners::crowd_runner
