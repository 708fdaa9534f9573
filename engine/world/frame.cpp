// The turn of the loop, its phases and its clocks.
#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/settings.h"
#include "engine/world/step_clock.h"
#include "engine/world/world_parts.h"

namespace {
constexpr double longestFrame = 0.3;
constexpr float usualStep = 0.02f;

struct Clock {
    float scale = 1, step = usualStep;
    double game = 0, real = 0, sceneStart = 0;
    float frame = 0, frameReal = 0, smooth = 0;
    double unstepped = 0;  // game time that no physics step has covered yet
    int64_t number = 0;
    bool inStep = false, held = false;
    int standstills = 0;
};
Clock now;

struct Hook {
    Phase phase;
    int order;
    void (*call)();
};
std::vector<Hook>& hooks() {
    static std::vector<Hook> all;
    return all;
}

void takeStep() {
    now.inStep = true;
    worldParts().runStarted();
    worldParts().steps.each(
        [](Component& component) { guarded(component, "physicsStep", [&] { component.physicsStep(); }); });
    runStepRoutines();
    runTweens(Tween::Beat::physicsStep);
    runPhase(Phase::physics);
    now.inStep = false;
}
}  // namespace

float frameTime() { return now.inStep ? now.step : now.frame; }
float frameTimeReal() { return now.frameReal; }
float frameTimeSmooth() { return now.smooth; }
double gameTime() { return now.game; }
double sceneTime() { return now.game - now.sceneStart; }
double realTime() { return now.real; }
int64_t frameNumber() { return now.number; }
float timeScale() { return now.scale; }
void setTimeScale(float scale) { now.scale = std::max(scale, 0.0f); }
float stepTime() { return now.step; }
float sinceStep() { return float(now.unstepped); }
void setStepTime(float seconds) { now.step = std::max(seconds, 0.0f); }
void holdTime(bool held) { now.held = held; }
Standstill::Standstill() { now.standstills++; }
Standstill::~Standstill() { now.standstills--; }
bool standsStill() { return now.standstills > 0; }

void startSceneClock() {
    now.sceneStart = now.game;
    now.step = usualStep;
    now.unstepped = 0;
    if (!now.held) now.scale = 1;
}

PhaseHook::PhaseHook(Phase phase, int order, void (*call)()) {
    auto& all = hooks();
    auto at = std::upper_bound(all.begin(), all.end(), order,
                               [](int order, const Hook& hook) { return order < hook.order; });
    all.insert(at, {phase, order, call});
}

void runPhase(Phase phase) {
    for (const Hook& hook : hooks()) {
        if (hook.phase != phase) continue;
        try {
            hook.call();
        } catch (...) {
            logThrown(nullptr, "the engine");
        }
    }
}

void runFrame(double seconds, bool draw) {
    now.number++;
    now.frameReal = float(std::clamp(seconds, 0.0, longestFrame));
    now.real += now.frameReal;
    now.frame = now.standstills ? 0 : now.frameReal * now.scale;
    now.game += now.frame;
    now.smooth = now.frame == 0 ? 0 : now.smooth == 0 ? now.frame : now.smooth * 0.8f + now.frame * 0.2f;

    runPhase(Phase::input);

    now.unstepped += now.frame;
    while (now.step > 0 && now.unstepped >= now.step - 1e-6) {
        now.unstepped -= now.step;
        takeStep();
    }

    runPhase(Phase::uiEvents);
    runPhase(Phase::colliderEvents);

    WorldParts& world = worldParts();
    world.runStarted();
    world.frames.each([](Component& component) { guarded(component, "frame", [&] { component.frame(); }); });
    runTimers();
    runRoutines();
    runTweens(Tween::Beat::frame);
    runPhase(Phase::animation);
    world.lates.each(
        [](Component& component) { guarded(component, "lateFrame", [&] { component.lateFrame(); }); });
    runTweens(Tween::Beat::lateFrame);
    world.destroyDoomed();

    runPhase(Phase::layout);
    if (draw) runPhase(Phase::draw);
    runEndOfFrameRoutines();
    changeScenes();

    settings().update(now.frameReal);
    deliverLog();
}
