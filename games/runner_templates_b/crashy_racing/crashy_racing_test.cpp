/*
 * Lets simulated drivers race until they crash and prints how long they lasted. In each frame
 * `race` hands the car to the driver, who looks only once per `glance`, compares the time left in
 * his own lane with that of its neighbours, and changes if one is better. Three kinds of drivers
 * get the same fifteen seeds.
 */
#include "engine/device/input.h"
#include "engine/physics/body3d.h"
#include "games/kit/game_test.h"
#include "games/runner_templates_b/crashy_racing/racing_game.h"
#include "games/runner_templates_b/crashy_racing/racing_traffic.h"

namespace {
// Someone at the wheel, who looks ahead now and then.
struct Driver {
    float glance, foresight;  // seconds between two looks, and that they reach ahead
    float next = 0;

    // Seconds until a lane is blocked by a car; 0 when one is beside.
    static float freeTime(Vec3 me, float lane) {
        // 100 seconds stand for a lane with nothing in it.
        float time = 100;
        for (auto& car : findAll<RAC_CarController>()) {
            Vec3 place = car->object().position();
            // Lanes are 4 apart, so 2.5 leaves out cars in the next lane. A car up to 7 behind
            // still counts, as turning into its lane would hit it.
            if (std::abs(place.x - lane) > 2.5f || place.z < me.z - 7) continue;
            // How fast the gap shrinks, with 45 taken as the own speed. A car 46 ahead at speed 25
            // leaves (46 - 6) / 20 = 2 seconds; an oncoming one adds its speed.
            float closing = 45 - (car->isReverseCar ? -car->speed : car->stopMoving ? 0 : car->speed);
            time = std::min(time, std::max(place.z - me.z - 6, 0.0f) / closing);
        }
        return time;
    }
    void drive(RAC_PlayerController& car, float seconds) {
        if ((next -= seconds) > 0) return;
        next = glance;
        Vec3 me = car.object().position();
        float here = freeTime(me, me.x);
        if (here > foresight) return;
        // On the outermost lanes the side without road gets 0, so it can't win the comparison
        // below.
        float left = me.x > -7 ? freeTime(me, me.x - 4) : 0, right = me.x < 7 ? freeTime(me, me.x + 4) : 0;
        // It changes only for a gain; if both sides are equally free, it turns right.
        if (std::max(left, right) <= here) return;
        if (left > right) car.TurnLeftButton();
        else car.TurnRightButton();
    }
};
}  // namespace

class CrashyRacingTest : public GameTest {
protected:
    Ref<RAC_GameManager> game() { return findOne<RAC_GameManager>(); }
    Ref<RAC_PlayerController> player() { return findOne<RAC_PlayerController>(); }

    // Seconds until the crash, at most so many.
    float race(Driver driver, float most) {
        open("CrashyRacing");
        float time = 0;
        for (; time < most && game()->playing(); time += 1 / 60.0f) {
            driver.drive(*player(), 1 / 60.0f);
            runFrame(1 / 60.0, false);
        }
        return time;
    }
};

TEST_F(CrashyRacingTest, IsFairToBeginnersAndLongForGoodDrivers) {
    for (auto [glance, foresight] : {std::pair(0.8f, 1.0f), {0.5f, 1.2f}, {0.25f, 2.0f}}) {
        std::vector<float> times;
        for (int seed = 0; seed < 15; seed++) {
            // Seeded before the scene opens, so that what is drawn while it starts depends on the
            // seed too.
            seedRandom(seed);
            times.push_back(race({glance, foresight}, 240));
        }
        std::sort(times.begin(), times.end());
        for (float t : times) printf("%.0f ", t);
        printf("\n");
    }
}
