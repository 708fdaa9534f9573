#pragma once
// The clocks of the frame loop. Game time follows the time scale, real time does not.
#include <cstdint>

float frameTime();        // seconds of game time in this frame; the step's length inside physicsStep()
float frameTimeReal();    // the same unscaled, 0.3 at most
float frameTimeSmooth();  // running mean of frameTime(), 0 at scale 0
double gameTime();        // since the start of the app
double sceneTime();       // game time since the scene opened
double realTime();        // unscaled, as the frames counted it
int64_t frameNumber();

float timeScale();
void setTimeScale(float scale);  // 0 holds the game; each scene load restores 1 unless the host holds time
float stepTime();
void setStepTime(float seconds);  // 0 means no physics steps
// While held, scene loads leave the time scale alone.
void holdTime(bool held);

// For as long as one of these lives, game time stands still, whatever its scale.
struct Standstill {
    Standstill();
    ~Standstill();
    Standstill(const Standstill&) = delete;
};
bool standsStill();
