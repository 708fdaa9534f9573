/*
 * Times three loads: overlaps of 2000 moving triggers, a pile of 300 balls, and searches in space
 * by 100 runners. Each function builds its scene before its loop over the state, so that only the
 * frames or searches in the loop are timed.
 */
#include <benchmark/benchmark.h>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "engine/physics/search3d.h"
#include "engine/world/test_world.h"

namespace {
// Sits on both triggers of a pair, so one lasting overlap counts twice in each frame.
class Hearer : public Component {
public:
    int stays = 0;
    void overlapStay(const Overlap&) override { stays++; }
    FIELDS()
};

// Triggers that circle in pairs, one pair in ten overlapping, all moved by hand in every frame.
void triggers_2000(benchmark::State& state) {
    openScene("  - A: {}");
    std::vector<Ref<Object>> all;
    for (int i = 0; i < 2000; i++) {
        Ref<Object> object = makeObject("Trigger");
        object->add<CircleCollider>().trigger = true;
        object->get<CircleCollider>()->radius = 0.1f;
        object->add<Hearer>();
        all.push_back(object);
    }
    int step = 0, heard = 0;
    auto move = [&] {
        step++;
        for (int i = 0; i < 2000; i++) {
            float angle = float(step) * 0.05f;
            // Pairs stand on a grid of 40 columns and 25 rows. Radii of 0.1 touch up to a distance
            // of 0.2, so the partner at 0.15 overlaps and the one at 0.4 does not; the nearer
            // place goes to every fifth pair. All circle in step, which keeps the distances.
            Vec2 place(float(i / 2 % 40) + (i % 2 ? i / 2 % 5 ? 0.4f : 0.15f : 0), float(i / 80));
            all[size_t(i)]->setPosition(place + 0.3f * Vec2(std::cos(angle), std::sin(angle)));
        }
    };
    for (auto _ : state) {
        // Moving the objects is the caller's work and stays out of the time.
        state.PauseTiming();
        move();
        state.ResumeTiming();
        runFrame(0.02, false);
    }
    for (auto& object : all) heard += object->get<Hearer>()->stays;
    // Halved because both sides count. The first frame is taken off since it brings the enter and
    // no stay.
    state.counters["overlaps"] = double(heard) / 2 / double(step - 1);
}

void circles_300(benchmark::State& state) {
    openScene(R"(
  - Floor: {at: [0, -1], BoxCollider: {size: [12, 2]}}
  - Left: {at: [-6, 10], BoxCollider: {size: [1, 30]}}
  - Right: {at: [6, 10], BoxCollider: {size: [1, 30]}}
)");
    for (int i = 0; i < 300; i++) {
        Ref<Object> object = makeObject("Ball");
        // The shift of 0, 0.02 or 0.04 differs between ball i and ball i + 20 right above it, so
        // no ball balances exactly on another.
        object->setPosition(
            Vec2(float(i % 20) * 0.5f - 4.8f + float(i % 3) * 0.02f, 0.5f + float(i / 20) * 0.5f));
        object->add<Body>();
        object->add<CircleCollider>().radius = 0.24f;
    }
    // Lets the balls drop and pile up first, so that the timed frames show the crowded state.
    runSeconds(3);
    for (auto _ : state) runFrame(0.02, false);
}

// Runners among the tiles, gates and coins of a road: each moves, then asks what is around and ahead of it.
void queries_3d_200(benchmark::State& state) {
    openScene("  - A: {}");
    for (int i = 0; i < 400; i++) {
        Ref<Object> object = makeObject("Tile");
        object->setPosition(Vec3(float(i % 4) * 4, -0.5f, float(i / 4) * 4));
        object->add<BoxCollider3D>().size = {4, 1, 4};
    }
    std::vector<Ref<Object>> runners;
    for (int i = 0; i < 100; i++) {
        runners.push_back(makeObject("Runner"));
        runners.back()->setPosition(Vec3(float(i % 10) * 1.5f, 1, float(i / 10) * 1.5f));
        runners.back()->add<SphereCollider3D>();
    }
    size_t found = 0;
    for (auto _ : state) {
        for (auto& runner : runners) {
            // Each move comes right before that runner's two searches, so they run against a
            // collider that has just changed, with no frame between. 100 runners with two searches
            // make the 200.
            runner->move({0, 0, 0.01f});
            found += collidersInSphere(runner->position(), 1).size();
            found += castRay({runner->position(), {0, -1, 0}}, 5).has_value();
        }
    }
    // Uses the result, or the compiler could leave the searches out.
    benchmark::DoNotOptimize(found);
}

BENCHMARK(triggers_2000)->Unit(benchmark::kMillisecond);
BENCHMARK(circles_300)->Unit(benchmark::kMillisecond);
BENCHMARK(queries_3d_200)->Unit(benchmark::kMillisecond);
}  // namespace
