/*
 * Simulates a run from its start to the top of the stairs or the loss of the last runner. The
 * constructor lays the chunks out along z; advance cuts time into short steps, and each step moves
 * the squad's middle and then lets the state decide between gathering, doors and hazards or
 * climbing. Runners' places are relative to the middle, those of hazards and enemies are on the
 * road, so the middle is added before they are compared. What happens is appended to events.
 */
#include "games/runners/crowd_runner/squad_run.h"

namespace runners::crowd_runner {

namespace {
constexpr float moveSpeed = 9;      // units a second
constexpr float fightPart = 0.25f;  // of it, while enemies are near
constexpr float longestStep = 1.0f / 60;

// Parts of the way that are left, in a sixtieth of a second.
constexpr float steerPart = 0.3f, speedPart = 0.1f, climbPart = 0.025f;
// Makes the smoothing independent of the step's length: a part of 0.3 over two sixtieths gives 1 -
// 0.7 * 0.7 = 0.51.
float partIn(float seconds, float part) { return 1 - std::pow(1 - part, seconds * 60); }

constexpr float doorGap = 1.5f;  // from the road's middle to either door
constexpr float hazardDistance = 0.1f;
constexpr Vec2 spikeHalf{1, 1}, sawHalf{1.25f, 0.4f};

constexpr float enemiesSlowFrom = 9, enemySees = 6.5f, enemySpeed = 7;
constexpr float enemyArrives = 1, enemyTime = 1;  // units, seconds

constexpr float lineHeight = 1.7f, lineSpacing = 1;
constexpr float stairReached = 1.7f;  // before its middle

constexpr float spiralTurn = 137.5f;

// Distance from a point to a rectangle on the ground: negative parts become 0, so a place inside
// has distance 0. At 1.05 beside a spike's middle, 0.05 is left, which is a hit.
bool meets(const SquadRun::Hazard& hazard, Vec3 place) {
    const Vec2 away = glm::abs(Vec2(place.x - hazard.place.x, place.z - hazard.place.z)) - hazard.half;
    return glm::length(glm::max(away, Vec2(0))) <= hazardDistance;
}
float distanceOnGround(Vec3 a, Vec3 b) { return glm::distance(Vec2(a.x, a.z), Vec2(b.x, b.z)); }
}  // namespace

float stairBonus(int stair) { return 1 + bonusStep * float(stair); }
// int cuts off the fraction, so the thousandth saves a coin when the product lands a hair below a
// whole number. 2 stairs passed give 50.
int coinsFor(int stairsPassed) { return int(stairBonus(stairsPassed - 2) * 50 + 0.001f); }

// The distance grows with the root of the number, which keeps the crowd evenly dense, and the last
// of n runners stands exactly at radius().
Vec3 spiralPlace(int number) {
    const float angle = radians(spiralTurn * float(number + 1)),
                away = radiusFactor * std::sqrt(float(number + 1));
    return {away * std::cos(angle), 0, away * std::sin(angle)};
}

std::vector<Slot> pyramid(int runners) {
    std::vector<Slot> slots;
    // The smallest base whose full triangle holds the runners: 7 need a base of 4, filled as 4 and
    // 3. No runners give no slots.
    const int lowest = int(std::ceil((std::sqrt(8 * double(runners) + 1) - 1) / 2));
    for (int line = 0; int(slots.size()) < runners; line++)
        for (int place = 0; place < lowest - line && int(slots.size()) < runners; place++) {
            // Centres each line on x = 0: three stand at -1, 0 and 1, four at -1.5 to 1.5.
            const float x = float(place) + 0.5f - float(lowest - line) / 2;
            slots.push_back({{x * lineSpacing, lineHeight * float(line), 0}, line});
        }
    return slots;
}

SquadRun::SquadRun(const LevelSequence& level, int runners, Random chance) {
    addRunners(runners);
    // Counts as if the better door were taken each time and nobody lost.
    int most = runners;  // that can get to a door
    for (const RoadChunk& chunk : level.chunks) {
        if (chunk.doors) {
            doors.push_back({*chunk.doors, finish + chunk.length / 2});
            // These names refer to the run's own copy of the doors, so a redraw leaves the level
            // as it was.
            auto& [left, right, random] = doors.back().doors;
            // The room never falls below 10 because +10 is the smallest sum to add; with less, the
            // redrawing below might not end. Fixed bonuses that promise too much are redrawn as
            // well.
            const int room = std::max(mostRunners - most, 10);  // none promises more than a squad can hold
            for (Bonus* bonus : {&left, &right}) {
                if (random) *bonus = Bonus::drawn(chance);
                while (bonus->runnersToAdd(most) > room) *bonus = Bonus::drawn(chance);
            }
            most += std::max(left.runnersToAdd(most), right.runnersToAdd(most));
        }
        for (const Patrol& patrol : chunk.spikes)
            spikeBalls.push_back({patrol, {patrol.x(0), 0, finish + patrol.z}, spikeHalf});
        for (const Patrol& patrol : chunk.saws)
            sawBlades.push_back({patrol, {patrol.x(0), 0, finish + patrol.z}, sawHalf});
        for (const Group& group : chunk.enemies)
            for (int i = 0; i < group.amount; i++)
                rivals.push_back({Vec3(group.at.x, 0, finish + group.at.y) + spiralPlace(i)});
        // Until here finish is where the current chunk begins, so it may grow only after the
        // chunk's things are placed.
        finish += chunk.length;
    }
}

void SquadRun::start() {
    if (now == State::waiting) now = State::running;
}

void SquadRun::addRunners(int amount) {
    // Numbers are not used twice, so an enemy can still tell its runner when places in the list
    // change.
    for (int i = 0; i < amount && int(runners.size()) < mostRunners; i++)
        runners.push_back({.number = ++lastNumber, .place = spiralPlace(int(runners.size()))});
}

float SquadRun::radius() const { return radiusFactor * std::sqrt(float(runners.size())); }
// A squad with radius 3 can steer 5 units to either side; one wider than the road is held at x =
// 0.
float SquadRun::reach() const { return std::max(roadWidth / 2 - radius(), 0.0f); }

void SquadRun::advance(float seconds) {
    // The 0.01 forgives rounding, so a thirtieth makes 2 steps and not 3. With 0 seconds there is
    // no step and no division.
    const int steps = int(std::ceil(seconds / longestStep - 0.01f));
    for (int i = 0; i < steps; i++) step(seconds / float(steps));
}

void SquadRun::step(float seconds) {
    time += seconds;
    if (now == State::running || now == State::climbing)
        middle.z += moveSpeed * (slow ? fightPart : 1) * seconds;
    // The limit follows the squad's present size, so a squad that grows near the edge is drawn
    // inwards.
    const float wanted = now == State::climbing ? 0 : glm::clamp(wantedX, -reach(), reach());
    if (now <= State::climbing) middle.x = mix(middle.x, wanted, partIn(seconds, steerPart));
    for (auto* hazards : {&spikeBalls, &sawBlades})
        for (Hazard& hazard : *hazards) hazard.place.x = hazard.patrol.x(time);

    // Comes before doors and hazards: once the state is climbing, neither is looked at any more in
    // this step.
    if (now == State::running && middle.z >= finish) {
        now = State::climbing;
        slow = false;
        const std::vector<Slot> slots = pyramid(int(runners.size()));
        for (size_t i = 0; i < runners.size(); i++) runners[i].slot = slots[i];
        events.push_back({Event::finishLine, middle});
    }
    if (now == State::climbing) climb(seconds);
    else gather(seconds);
    if (now == State::running) {
        passDoors();
        // Takes effect on the next step's speed, 2.25 units a second instead of 9.
        slow = std::ranges::any_of(
            rivals, [&](const Enemy& one) { return distanceOnGround(one.place, middle) < enemiesSlowFrom; });
        meetHazards();
    }
    moveEnemies(seconds);
}

// Each strives for its place in the crowd.
void SquadRun::gather(float seconds) {
    const float part = partIn(seconds, speedPart);
    for (size_t i = 0; i < runners.size(); i++) {
        Runner& one = runners[i];
        // The speed strives for the way that is left, so a runner slows down as it nears its
        // place. Places go by index, so one that fills a gap walks there by itself.
        one.speed += (spiralPlace(int(i)) - one.place - one.speed) * part;
        one.place += one.speed * seconds;
    }
}

// The door that is nearest to the squad's middle counts, and then neither of the pair any more.
void SquadRun::passDoors() {
    for (DoorPair& pair : doors) {
        if (pair.used) continue;
        const bool right = middle.x > 0;
        // How far the nearer door's edge is to the side: 0.5 at x = 1, and 0 from 1.5 on. Exactly
        // at 0 the left door counts.
        const float aside = std::max(doorGap - std::abs(middle.x), 0.0f);
        if (glm::length(Vec2(aside, pair.z - middle.z)) > radius()) continue;
        pair.used = true;
        const int before = int(runners.size());
        addRunners((right ? pair.doors.rightBonus : pair.doors.leftBonus).runnersToAdd(before));
        events.push_back({Event::runnersAdded,
                          {right ? 1.0f : -1.0f, 0, pair.z},
                          int(runners.size()) - before,
                          right ? 1 : -1});
    }
}

void SquadRun::meetHazards() {
    for (auto* hazards : {&spikeBalls, &sawBlades})
        for (const Hazard& hazard : *hazards) {
            // Spares the check of each runner for far hazards; the 2 leaves room for runners still
            // outside the circle.
            if (distanceOnGround(hazard.place, middle) > radius() + hazard.half.x + 2) continue;
            // Runs backwards because explode moves the last runner to index i, and that one has
            // been checked already. It stops once the run is lost.
            for (size_t i = runners.size(); i-- > 0 && now == State::running;)
                if (meets(hazard, middle + runners[i].place)) explode(i);
        }
}

void SquadRun::explode(size_t runner) {
    events.push_back({Event::runnerDied, middle + runners[runner].place});
    runners[runner] = runners.back();  // the outermost one fills the gap
    runners.pop_back();
    if (!runners.empty() || stairs > 0) return;  // who stands on a stair has won
    now = State::lost;
    events.push_back({Event::lost, middle});
}

// Each picks a runner that no other one has picked, and takes it along.
void SquadRun::moveEnemies(float seconds) {
    for (size_t e = 0; e < rivals.size(); e++) {
        Enemy& enemy = rivals[e];
        if (enemy.target < 0) {
            // Spares the search while no runner can be near enough.
            if (distanceOnGround(enemy.place, middle) > enemySees + radius() + 1) continue;
            Runner* found = nullptr;
            float nearest = enemySees;
            for (Runner& one : runners) {
                const float distance = distanceOnGround(enemy.place, middle + one.place);
                if (one.targeted || distance >= nearest) continue;
                nearest = distance;
                found = &one;
            }
            if (!found) continue;
            found->targeted = true;
            // The number is kept, not the pointer, since the list of runners changes between
            // steps.
            enemy.target = found->number;
            continue;
        }
        const auto target = std::ranges::find(runners, enemy.target, &Runner::number);
        // If its runner is gone already, the enemy stands still until its timer runs out.
        if (target != runners.end() && !enemy.attacks) {
            const Vec3 way = middle + target->place - enemy.place;
            enemy.way = normalized(Vec3(way.x, 0, way.z));
            enemy.place += enemy.way * enemySpeed * seconds;
            // Height counts here but not in the walk, so a runner lifted into the pyramid isn't
            // reached from the ground.
            enemy.attacks = glm::length(way) < enemyArrives;
        }
        // Attacking counts double: after 0.4 seconds of chase, 0.3 of attack fill the one second.
        // The timer also ends a chase that never arrives, and the runner dies with it.
        enemy.attackTimer += enemy.attacks ? 2 * seconds : seconds;
        if (enemy.attackTimer < enemyTime) continue;
        events.push_back({Event::enemyDied, enemy.place});
        if (target != runners.end()) explode(size_t(target - runners.begin()));
        // Stepping back keeps the loop from skipping the enemy that moves into this index; at 0
        // the unsigned value wraps and the loop's ++ brings it back.
        rivals.erase(rivals.begin() + int(e--));
    }
}

void SquadRun::climb(float seconds) {
    const float part = partIn(seconds, climbPart);
    for (Runner& one : runners) one.place += (one.slot.place - one.place) * part;

    const float stair = finish + stairsBegin + stairDepth * float(stairs);
    if (middle.z > stair - stairReached && stairs < stairCount) {
        // The line whose number equals the stair stays behind, lowest first. Its places are stored
        // on the road, since the middle moves on without it.
        std::erase_if(runners, [&](const Runner& one) {
            if (one.slot.line != stairs) return false;
            stopped.push_back(middle + one.place);
            return true;
        });
        // The event carries the stair just reached, and the count goes up after that, even if
        // enemies had emptied the line.
        events.push_back({Event::lineDropped, middle, stairs++});
    }
    // Also ends the run when enemies took the last climbers after a stair was reached.
    if (!runners.empty()) return;
    now = State::complete;
    events.push_back({Event::complete, middle});
}

}  // namespace runners::crowd_runner
